import {useEffect, useState} from 'react'
import firstIconFonts from './firstIconFonts.json'
import AntDesign from './iconFonts/AntDesign.woff2'
import Entypo from './iconFonts/Entypo.woff2'
import EvilIcons from './iconFonts/EvilIcons.woff2'
import Feather from './iconFonts/Feather.woff2'
import FontAwesome from './iconFonts/FontAwesome.woff2'
import FontAwesome5Brands from './iconFonts/FontAwesome5-Brands.woff2'
import FontAwesome5Regular from './iconFonts/FontAwesome5-Regular.woff2'
import FontAwesome5Solid from './iconFonts/FontAwesome5-Solid.woff2'
import FontAwesome6Brands from './iconFonts/FontAwesome6-Brands.woff2'
import FontAwesome6Regular from './iconFonts/FontAwesome6-Regular.woff2'
import FontAwesome6Solid from './iconFonts/FontAwesome6-Solid.woff2'
import Fontisto from './iconFonts/Fontisto.woff2'
import Foundation from './iconFonts/Foundation.woff2'
import Ionicons from './iconFonts/Ionicons.woff2'
import MaterialCommunityIcons from './iconFonts/MaterialCommunityIcons.woff2'
import MaterialIcons from './iconFonts/MaterialIcons.woff2'
import Octicons from './iconFonts/Octicons.woff2'
import SimpleLineIcons from './iconFonts/SimpleLineIcons.woff2'
import Zocial from './iconFonts/Zocial.woff2'

const addresses: Record<string, string> = {
  AntDesign,
  Entypo,
  EvilIcons,
  Feather,
  FontAwesome,
  'FontAwesome5-Regular': FontAwesome5Regular,
  'FontAwesome5-Solid': FontAwesome5Solid,
  'FontAwesome5-Brands': FontAwesome5Brands,
  'FontAwesome6-Regular': FontAwesome6Regular,
  'FontAwesome6-Solid': FontAwesome6Solid,
  'FontAwesome6-Brands': FontAwesome6Brands,
  Fontisto,
  Foundation,
  Ionicons,
  MaterialCommunityIcons,
  MaterialIcons,
  Octicons,
  SimpleLineIcons,
  Zocial,
}

// The glyphs that the program draws itself come with the code, so that the first frame has to wait for no font.
const firstFonts = Object.entries<string>(firstIconFonts).map(
  ([family, data]) =>
    new FontFace(
      family,
      Uint8Array.from(atob(data), character => character.charCodeAt(0)),
    ),
)
for (const font of firstFonts) document.fonts.add(font)

/** Whether icons can be drawn. A font that can't be read keeps nobody out. */
export function useIconFonts() {
  const [areReady, setAreReady] = useState(() => firstFonts.every(font => font.status === 'loaded'))
  useEffect(() => {
    if (!areReady) Promise.allSettled(firstFonts.map(font => font.load())).then(() => setAreReady(true))
  }, [areReady])
  return areReady
}

const wholeFonts = new Map<string, FontFace>()

/** Whether all glyphs of a font can be drawn. */
export const hasWholeIconFont = (family: string) => wholeFonts.get(family)?.status === 'loaded'

export async function loadIconFont(family: string) {
  const begun = wholeFonts.get(family)
  const font = begun && begun.status !== 'error' ? begun : new FontFace(family, `url(${addresses[family]})`)
  wholeFonts.set(family, font)
  document.fonts.add(await font.load())
}
