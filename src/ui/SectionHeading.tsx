import type {ReactNode} from 'react'
import type {StyleProp, TextStyle} from 'react-native'
import {OptionalMark} from './FieldHeading'
import {Style} from './Style'
import {Text} from './Text'

type Props = {
  children: ReactNode
  isOptional?: boolean
  /** The heading follows the bar directly, and needs less room above. */
  isFirst?: boolean
  style?: StyleProp<TextStyle>
}

/** Begins a section of a screen. */
export const SectionHeading = ({children, isOptional, isFirst, style}: Props) => (
  <Text
    role="heading"
    aria-level={2}
    style={[Style.get('headerText'), {marginTop: isFirst ? 10 : 40, marginBottom: 4}, style]}
  >
    {children}
    {isOptional ? <OptionalMark /> : null}
  </Text>
)
