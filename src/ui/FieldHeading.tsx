import {createContext, type ReactNode, use} from 'react'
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

/** For screens on which the app's own colour is still being chosen. */
export const HeadingColor = createContext<string | undefined>(undefined)

/** What a form field asks for. */
export function FieldHeading({text, isOptional, mark, description, style}: Props) {
  const color = use(HeadingColor)
  return (
    <>
      {text ? (
        <Text style={[Style.get('headerText'), color ? {color} : null, style]}>
          {text}
          {isOptional ? <Text style={{fontWeight: 'normal', color: '#aaa'}}> (optional)</Text> : null}
          {mark ? ' ' : null}
          {mark}
        </Text>
      ) : null}
      {description ? <Text>{description}</Text> : null}
    </>
  )
}
