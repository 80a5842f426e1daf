import {TouchableOpacity, type TouchableOpacityProps} from 'react-native'
import {pressedByKeys} from '#/device/pressedByKeys'

/** Anything that can be tapped: it fades while it is pressed. */
export const Touchable = (props: TouchableOpacityProps) => (
  <TouchableOpacity activeOpacity={0.6} accessibilityRole="button" {...pressedByKeys} {...props} />
)
