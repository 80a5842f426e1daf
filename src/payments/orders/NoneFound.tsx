import {StyleSheet} from 'react-native'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'

/** Shown if a search has no results. */
export const NoneFound = () => <Text style={styles.text}>No orders found</Text>

const styles = StyleSheet.create({
  text: {marginTop: 24, fontSize: 15, textAlign: 'center', color: palette.cardTextMuted},
})
