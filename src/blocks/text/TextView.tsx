import type {TextStyle} from 'react-native'
import type {TextBlock} from '#/core/blocks'
import {Glob} from '#/services/Glob'
import {useHeadingColor} from '#/ui/background'
import {blackOrWhiteOn} from '#/ui/readable'
import {Text} from '#/ui/Text'
import {TextPieces} from '#/ui/TextPieces'
import {useBlockContext} from '../blockContext'

const heading = {role: 'heading', 'aria-level': 2} as const
/** Texts are smaller on tall phones. */
const sizeFactor = Glob.deviceHasiPhoneXDimensions() ? 0.75 : 1

export function useTextStyle({type, fontSizeMultiplier = 1, style}: TextBlock): TextStyle {
  const {backgroundColor} = useBlockContext()
  const headingColor = useHeadingColor()
  const isHeading = type === 'text_header'
  return {
    textAlign: 'left',
    color: backgroundColor ? blackOrWhiteOn(backgroundColor) : 'black',
    ...(isHeading && {textAlign: 'center', fontWeight: 'bold', color: headingColor}),
    fontSize: (isHeading ? 32 : 20) * fontSizeMultiplier * sizeFactor,
    ...style,
  }
}

/** A paragraph or a heading as members read it. */
export function TextView({item}: {item: TextBlock}) {
  const {fillPlaceholdersAsPieces} = useBlockContext()
  const textStyle = useTextStyle(item)
  return item.text ? (
    <Text {...(item.type === 'text_header' && heading)} style={textStyle}>
      <TextPieces pieces={fillPlaceholdersAsPieces(item.text, item.bulletPoints)} findsLinks />
    </Text>
  ) : null
}
