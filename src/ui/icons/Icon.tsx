import {useEffect, useState} from 'react'
import {Image, type ImageStyle, type StyleProp, Text, type ViewStyle} from 'react-native'
import {findLoadedGlyph, type GlyphRequest, loadGlyph} from './glyphs'
import {pictureIcons} from './pictureIcons'

type Look = {color?: string; style?: StyleProp<ViewStyle & ImageStyle>}

type Props = GlyphRequest &
  Look & {
    /** URL of an uploaded image. Takes precedence over everything else. */
    iconURL?: string
    size?: number | string
  }

const pictures = new Map(pictureIcons.map(picture => [picture.uuid, picture]))

/**
 * An icon, which is either an image or a glyph of an icon font. Chosen by its id (`icon`), or by the icon font (`set`)
 * and the glyph's `name`.
 */
export function Icon({icon, iconURL, set, name, color = 'white', size = 54, style}: Props) {
  const points = typeof size === 'string' ? Number.parseInt(size, 10) : size
  const picture = pictures.get(icon ?? '')
  if (!iconURL && !picture) return <GlyphIcon {...{icon, set, name, color, points, style}} />

  const keepsItsColours = iconURL || picture?.doNotTint
  return (
    <Image
      aria-hidden
      source={iconURL ? {uri: iconURL} : picture?.image}
      resizeMode="contain"
      tintColor={keepsItsColours ? undefined : color}
      style={[{width: 1.4 * points, height: 1.4 * points}, style]}
    />
  )
}

function GlyphIcon({icon, set, name, color, points, style}: GlyphRequest & Look & {points: number}) {
  const glyph = useGlyph({icon, set, name})
  if (glyph === null) return null

  return (
    <Text
      aria-hidden
      selectable={false}
      allowFontScaling={false}
      style={[
        {fontSize: points, color},
        !glyph && {width: points, height: points},
        style,
        {fontFamily: glyph?.family, fontWeight: 'normal', fontStyle: 'normal'},
      ]}
    >
      {glyph?.character}
    </Text>
  )
}

/** The requested glyph. Null if there is none, undefined while it loads. */
function useGlyph({icon, set, name}: GlyphRequest) {
  const [, rerender] = useState({})
  const glyph = findLoadedGlyph({icon, set, name})

  const isMissing = glyph === undefined
  useEffect(() => {
    // If the glyph can't be loaded, its space stays empty, and the next icon tries again.
    if (isMissing) {
      loadGlyph({icon, set, name})
        .catch(() => {})
        .then(() => rerender({}))
    }
  }, [isMissing, icon, set, name])

  return glyph
}
