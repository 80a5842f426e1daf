import {StyleSheet, View} from 'react-native'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'

/** A grey box with a note about a child. */
export const QuietBox = ({label, text}: {label?: string; text: string}) => (
  <View style={styles.box}>
    {label ? <Text style={styles.label}>{label}</Text> : null}
    <Text style={styles.text}>{text}</Text>
  </View>
)

const styles = StyleSheet.create({
  box: {gap: 4, padding: 12, borderRadius: 8, backgroundColor: palette.paleBackground},
  label: {fontSize: 13, fontWeight: '600', color: palette.cardTextMuted},
  text: {fontSize: 15, color: palette.cardTitle},
})
