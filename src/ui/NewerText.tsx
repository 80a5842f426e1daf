import {StyleSheet, View} from 'react-native'
import {palette} from './palette'
import {useScrollIntoView} from './scroller'
import {Text} from './Text'

/** Shows above a field what another user has stored there while this user was editing. */
export const NewerText = ({text}: {text?: string}) => (text === undefined ? null : <Newer text={text} />)

const Newer = ({text}: {text: string}) => (
  <View ref={useScrollIntoView(text)} style={styles.box}>
    <Text style={styles.heading}>Somebody else has changed this to:</Text>
    <Text selectable style={styles.text}>
      {text || '(nothing)'}
    </Text>
    <Text style={styles.heading}>Yours isn’t saved yet:</Text>
  </View>
)

const styles = StyleSheet.create({
  box: {gap: 6, marginTop: 8, padding: 12, borderRadius: 8, backgroundColor: '#fff8e6'},
  heading: {fontSize: 14, color: palette.cardText},
  text: {fontSize: 16, fontWeight: 'bold', color: palette.cardTitle},
})
