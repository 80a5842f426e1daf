import {StyleSheet, View} from 'react-native'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'
import {partnerScreenAccent} from '../partnerScreenAccent'

type Props = {title?: string; text?: string | number; isItalic?: boolean}

/** A teacher's note. */
export const NoteBox = ({title, text = '', isItalic}: Props) => (
  <View style={[styles.box, {borderLeftColor: partnerScreenAccent()}]}>
    {title ? <Text style={styles.title}>{title}</Text> : null}
    <Text style={[styles.text, isItalic && {fontStyle: 'italic'}]}>{text}</Text>
  </View>
)

const styles = StyleSheet.create({
  box: {gap: 4, padding: 14, borderLeftWidth: 4, borderRadius: 8, backgroundColor: palette.paleBackground},
  title: {fontSize: 16, fontWeight: 'bold', color: palette.cardTitle},
  text: {fontSize: 16, lineHeight: 23, color: palette.cardText},
})
