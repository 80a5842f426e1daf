import type {ReactNode} from 'react'
import type {StyleProp, TextStyle} from 'react-native'
import {Style} from './Style'
import {Text} from './Text'

type Props = {children: ReactNode; style?: StyleProp<TextStyle>}

/** Begins a section of a screen. */
export const SectionHeading = ({children, style}: Props) => (
  <Text role="heading" aria-level={2} style={[Style.get('headerText'), {marginTop: 40, marginBottom: 4}, style]}>
    {children}
  </Text>
)
