import type {ReactNode} from 'react'
import type {StyleProp, TextStyle} from 'react-native'
import {Style} from './Style'
import {Text} from './Text'

type Props = {
  text?: string
  isOptional?: boolean
  /** Small things behind the text, such as a logo. */
  mark?: ReactNode
  /** Stands below in plain text. */
  description?: ReactNode
  style?: StyleProp<TextStyle>
}

/** What a form field asks for. */
export const FieldHeading = ({text, isOptional, mark, description, style}: Props) => (
  <>
    {text ? (
      <Text style={[Style.get('headerText'), style]}>
        {text}
        {isOptional ? <Text style={{fontWeight: 'normal', color: '#aaa'}}> (optional)</Text> : null}
        {mark ? ' ' : null}
        {mark}
      </Text>
    ) : null}
    {description ? <Text>{description}</Text> : null}
  </>
)
