import type {BlurViewProps} from 'expo-blur'
import {View} from 'react-native'

/**
 * Blurs what is behind the view. Replaces the browser version of `expo-blur`, which blurs less and makes the colours
 * more saturated.
 */
export const BlurView = ({intensity = 50, style, ...props}: BlurViewProps) => (
  <View
    {...props}
    style={[
      {backgroundColor: `rgba(255, 255, 255, ${0.003 * intensity})`},
      style,
      {backdropFilter: `blur(${0.5 * intensity}px)`} as object,
    ]}
  />
)
