import {StyleSheet} from 'react-native'
import {Icon} from '#/ui/icons/Icon'
import {Touchable} from '#/ui/Touchable'

/** A close button in the top right corner of its container. */
export const CloseBannerButton = ({color = 'white', onPress}: {color?: string; onPress?: () => void}) => (
  <Touchable style={styles.corner} accessibilityLabel="Close" onPress={onPress}>
    <Icon set="MaterialCommunityIcons" name="window-close" size={24} color={color} />
  </Touchable>
)

const styles = StyleSheet.create({
  corner: {position: 'absolute', top: 0, right: 0, padding: 7},
})
