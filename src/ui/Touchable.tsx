import {TouchableOpacity, type TouchableOpacityProps} from 'react-native'
import {keyPressProps} from '#/device/keyPressProps'

/** The base of everything that can be tapped. It fades while it is pressed. */
export const Touchable = (props: TouchableOpacityProps) => (
  <TouchableOpacity activeOpacity={0.6} accessibilityRole="button" {...keyPressProps} {...props} />
)
