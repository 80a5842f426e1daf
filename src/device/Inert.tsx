import type {ReactNode} from 'react'
import {View} from 'react-native'

export type InertProps = {
  isInert: boolean
  /** Takes all the room that its surroundings leave. */
  fills?: boolean
  children: ReactNode
}

/** Content that can be seen but not used. Always the same element, so that a video inside plays on. */
export const Inert = ({isInert, fills, children}: InertProps) => (
  <View
    style={{flex: fills ? 1 : undefined, pointerEvents: isInert ? 'none' : 'auto'}}
    importantForAccessibility={isInert ? 'no-hide-descendants' : 'auto'}
    accessibilityElementsHidden={isInert}
  >
    {children}
  </View>
)
