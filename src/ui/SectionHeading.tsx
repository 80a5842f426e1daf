import type {ReactNode} from 'react'
import type {StyleProp, TextStyle} from 'react-native'
import {OptionalMark} from './FieldHeading'
import {Style} from './Style'
import {Text} from './Text'

type Props = {
  children: ReactNode
  isOptional?: boolean
  /** For a heading directly below the bar, which needs less space above. */
  isFirst?: boolean
  style?: StyleProp<TextStyle>
}

/** The heading of a section of a screen. */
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
