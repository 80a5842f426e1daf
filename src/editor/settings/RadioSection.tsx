import type {ComponentProps, ReactNode} from 'react'
import {View} from 'react-native'
import {Subheading} from './Subheading'

/** A subheading with a group of radio buttons. */
export const RadioSection = ({children, ...heading}: ComponentProps<typeof Subheading> & {children: ReactNode}) => (
  <>
    <Subheading {...heading} />
    <View role="radiogroup" aria-label={heading.text}>
      {children}
    </View>
  </>
)
