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

/** Every icon waits for its own font only. */
export const useIconFonts = () => true

// The glyphs that the program draws itself come at once: a small font of each family, read at its first use.
let firstFonts: Record<string, string> | undefined
const begunFonts = new Map<string, FontFace>()

let fetching: Promise<void> | undefined

/** Brings the small fonts, as soon as the line allows. A visitor's first screen does without them. */
export function fetchFirstIconFonts() {
  const fetch = async (): Promise<void> => {
    try {
      firstFonts = (await import('./firstIconFonts.json')).default
    } catch {
      await new Promise(again => setTimeout(again, 3000))
      return fetch()
    }
  }
  fetching ??= fetch()
  return fetching
}

function firstFont(family: string) {
  const begun = begunFonts.get(family)
  if (begun || !firstFonts) return begun
  const data = atob(firstFonts[family] ?? '')
  const font = new FontFace(
    family,
    Uint8Array.from(data, character => character.charCodeAt(0)),
  )
  document.fonts.add(font)
  begunFonts.set(family, font)
  return font
}

/** Whether the program's own glyphs of a font can be drawn. */
export const hasFirstIconFont = (family: string) => firstFont(family)?.status === 'loaded'

export async function loadFirstIconFont(family: string) {
  await fetchFirstIconFonts()
  await firstFont(family)?.load()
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
