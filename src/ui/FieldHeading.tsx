import {createContext, type ReactNode, use} from 'react'
import {type StyleProp, StyleSheet, type TextStyle} from 'react-native'
import {BackgroundContext, useTextColor} from './background'
import {asTextOnTint, visibleColorOn} from './readable'
import {Style} from './Style'
import {Text} from './Text'

type Props = {
  text?: string
  isOptional?: boolean
  /** A small element after the text, such as a logo. */
  mark?: ReactNode
  /** Plain text below the heading. */
  description?: ReactNode
  style?: StyleProp<TextStyle>
}

/**
 * Overrides the heading colour, on the screen where the app's colours are being edited and for form questions on a dark
 * background.
 */
export const HeadingColorContext = createContext<string | undefined>(undefined)

/** The word "(optional)" after a heading. Dark enough to be legible on a grey panel, too. */
export function OptionalMark() {
  const color = useTextColor() === 'black' ? asTextOnTint(gray) : gray
  return <Text style={{fontWeight: 'normal', color}}> (optional)</Text>
}
const gray = '#aaa'

/** Accessible name of a field: the same text as its heading. */
export const fieldName = (text?: string, isOptional?: boolean) => (text && isOptional ? `${text} (optional)` : text)

/** The heading of a form field. */
export function FieldHeading({text, isOptional, mark, description, style}: Props) {
  const headingStyle = Style.get('headerText')
  const color = use(HeadingColorContext) || StyleSheet.flatten(headingStyle)?.color
  const background = use(BackgroundContext)
  // Darkens a colour that is too light for a light background. On a dark screen the colour stays, since the heading may
  // be on a white card there.
  const visibleColor = useTextColor() === 'black' ? visibleColorOn(background, color) : color
  return (
    <>
      {text ? (
        <Text style={[headingStyle, {color: visibleColor}, style]}>
          {text}
          {isOptional ? <OptionalMark /> : null}
          {mark ? ' ' : null}
          {mark}
        </Text>
      ) : null}
      {description ? <Text>{description}</Text> : null}
    </>
  )
}
