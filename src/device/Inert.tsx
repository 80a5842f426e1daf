import type {ReactNode} from 'react'
import {View} from 'react-native'

export type InertProps = {isInert: boolean; children: ReactNode}

/** What can be looked at and not used. The same element, inert or not, so that a player within plays on. */
export const Inert = ({isInert, children}: InertProps) => (
  <View
    style={{pointerEvents: isInert ? 'none' : 'auto'}}
    importantForAccessibility={isInert ? 'no-hide-descendants' : 'auto'}
    accessibilityElementsHidden={isInert}
  >
    {children}
  </View>
)
