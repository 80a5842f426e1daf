import type {ReactNode} from 'react'
import {View} from 'react-native'

export type InertProps = {
  isInert: boolean
  /** Takes all the room that its surroundings leave. */
  fills?: boolean
  children: ReactNode
}

/** What can be looked at and not used. The same element, inert or not, so that a player within plays on. */
export const Inert = ({isInert, fills, children}: InertProps) => (
  <View
    style={{flex: fills ? 1 : undefined, pointerEvents: isInert ? 'none' : 'auto'}}
    importantForAccessibility={isInert ? 'no-hide-descendants' : 'auto'}
    accessibilityElementsHidden={isInert}
  >
    {children}
  </View>
)
