import {StyleSheet, View} from 'react-native'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {asTextOnWhite} from '#/ui/readable'
import {Text} from '#/ui/Text'

/**
 * Confirms that the list of members who may edit the screen is saved. It is saved after each change, all other settings
 * only with a button.
 */
export const EditorsSavedMessage = () => (
  <View role="status" style={styles.row}>
    <Icon set="MaterialIcons" name="check" size={18} color={palette.green} />
    <Text style={styles.text}>Saved changes to screen editors</Text>
  </View>
)

const styles = StyleSheet.create({
  row: {flexDirection: 'row', alignItems: 'center', gap: 5, marginTop: 5},
  text: {color: asTextOnWhite(palette.green)},
})
