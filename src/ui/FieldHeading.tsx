import {createContext, type ReactNode, use} from 'react'
import {type StyleProp, StyleSheet, type TextStyle} from 'react-native'
import {Ground, useInk} from './ground'
import {asTextOnWhite, visibleOn} from './readable'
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

/** Stands behind a heading, also on a gray panel. */
export function OptionalMark() {
  const color = useInk() === 'black' ? asTextOnWhite(gray, {onTint: true}) : gray
  return <Text style={{fontWeight: 'normal', color}}> (optional)</Text>
}
const gray = '#aaa'

/** What screen readers say of a field: the same as its heading. */
export const fieldName = (text?: string, isOptional?: boolean) => (text && isOptional ? `${text} (optional)` : text)

/** What a form field asks for. */
export function FieldHeading({text, isOptional, mark, description, style}: Props) {
  const normal = Style.get('headerText')
  const color = use(HeadingColor) || StyleSheet.flatten(normal)?.color
  const ground = use(Ground)
  // An app's pale text colour is meant for its own dark ground.
  const shown = useInk() === 'black' ? visibleOn(ground, color) : color
  return (
    <>
      {text ? (
        <Text style={[normal, {color: shown}, style]}>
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
