import type {TextStyle} from 'react-native'
import type {Member} from '#/core/records'
import {textParser} from '#/core/textParser'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {readableOn} from '#/ui/readable'
import {Text} from '#/ui/Text'
import {TextPieces} from '#/ui/TextPieces'

/** A paragraph or a heading, as custom screens store it. */
export type TextBlock = {
  type: string
  text?: string
  style?: TextStyle
  fontSizeMultiplier?: number
  bulletPoints?: boolean
}

type Props = {
  item: TextBlock
  /** What it stands on, when that isn't white. */
  backgroundColor?: string
  /** Opens a web link of the text. */
  navigate?: (title: string, url: string) => void
  /** Who reads it: a text may call them by name. */
  user?: Member | null
}

const sizeFactor = Glob.deviceHasiPhoneXDimensions() ? 0.75 : 1

function textBlockStyle({type, fontSizeMultiplier = 1, style}: TextBlock, backgroundColor?: string): TextStyle {
  const isHeading = type === 'text_header'
  return {
    textAlign: 'left',
    color: backgroundColor ? readableOn(backgroundColor) : 'black',
    ...(isHeading && {textAlign: 'center', fontWeight: 'bold', color: Rex.getConfig()?.colors?.text}),
    fontSize: (isHeading ? 32 : 20) * fontSizeMultiplier * sizeFactor,
    ...style,
  }
}

/** A text block as members read it. */
export const TextView = ({item, backgroundColor, navigate, user}: Props) => (
  <Text style={textBlockStyle(item, backgroundColor)}>
    <TextPieces pieces={textParser(item.text, {navigateToLink: navigate, bulletPoints: item.bulletPoints, user})} />
  </Text>
)
