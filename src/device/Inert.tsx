import type {ReactNode} from 'react'
import {View} from 'react-native'

export type InertProps = {
  isInert: boolean
  /** Fills the remaining space of the parent. */
  fills?: boolean
  children: ReactNode
}

/** Content that can be seen but not used. The element stays the same in both states, so that a video keeps playing. */
export const Inert = ({isInert, fills, children}: InertProps) => (
  <View
    style={{flex: fills ? 1 : undefined, pointerEvents: isInert ? 'none' : 'auto'}}
    importantForAccessibility={isInert ? 'no-hide-descendants' : 'auto'}
    accessibilityElementsHidden={isInert}
  >
    {children}
  </View>
)
