import {StyleSheet, View} from 'react-native'
import {Icon} from '#/ui/icons/Icon'
import {Text} from '#/ui/Text'

const color = '#2DD881'

/** Unlike all else here, the screen's editors are stored at once. */
export const SavedEditors = () => (
  <View role="status" style={styles.row}>
    <Icon set="MaterialIcons" name="check" size={18} color={color} />
    <Text style={styles.text}>Saved changes to screen editors</Text>
  </View>
)

const styles = StyleSheet.create({
  row: {flexDirection: 'row', alignItems: 'center', gap: 5, marginTop: 5},
  text: {color},
})
