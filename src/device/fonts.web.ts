const urls: Record<string, string> = {
  AntDesign: require('./iconFonts/AntDesign.woff2'),
  Entypo: require('./iconFonts/Entypo.woff2'),
  EvilIcons: require('./iconFonts/EvilIcons.woff2'),
  Feather: require('./iconFonts/Feather.woff2'),
  FontAwesome: require('./iconFonts/FontAwesome.woff2'),
  'FontAwesome5-Regular': require('./iconFonts/FontAwesome5-Regular.woff2'),
  'FontAwesome5-Solid': require('./iconFonts/FontAwesome5-Solid.woff2'),
  'FontAwesome5-Brands': require('./iconFonts/FontAwesome5-Brands.woff2'),
  'FontAwesome6-Regular': require('./iconFonts/FontAwesome6-Regular.woff2'),
  'FontAwesome6-Solid': require('./iconFonts/FontAwesome6-Solid.woff2'),
  'FontAwesome6-Brands': require('./iconFonts/FontAwesome6-Brands.woff2'),
  Fontisto: require('./iconFonts/Fontisto.woff2'),
  Foundation: require('./iconFonts/Foundation.woff2'),
  Ionicons: require('./iconFonts/Ionicons.woff2'),
  MaterialCommunityIcons: require('./iconFonts/MaterialCommunityIcons.woff2'),
  MaterialIcons: require('./iconFonts/MaterialIcons.woff2'),
  Octicons: require('./iconFonts/Octicons.woff2'),
  SimpleLineIcons: require('./iconFonts/SimpleLineIcons.woff2'),
  Zocial: require('./iconFonts/Zocial.woff2'),
}

/** Whether icons can be rendered. Always true in browsers, where each icon waits for its own font. */
export const useIconFonts = () => true

// Subsets of the icon fonts with only the glyphs that the program itself uses. They are loaded together, and each is
// parsed when it is first used. Other glyphs, such as icons that admins have chosen for their screens, need the whole
// font.
let fontSubsets: Record<string, string> | undefined
const subsetFontFaces = new Map<string, FontFace>()

let subsetsRequest: Promise<void> | undefined

/**
 * Loads the subsets of the icon fonts, and retries until that succeeds. They aren't part of the page's first download.
 */
export function fetchIconFontSubsets() {
  const loadWithRetries = async (): Promise<void> => {
    try {
      fontSubsets = (await import('./iconFontSubsets.json')).default
    } catch {
      await new Promise(resolve => setTimeout(resolve, 3000))
      return loadWithRetries()
    }
  }
  subsetsRequest ??= loadWithRetries()
  return subsetsRequest
}

function subsetOf(family: string) {
  const existing = subsetFontFaces.get(family)
  if (existing || !fontSubsets) return existing
  const data = atob(fontSubsets[family] ?? '')
  const font = new FontFace(
    family,
    Uint8Array.from(data, character => character.charCodeAt(0)),
  )
  document.fonts.add(font)
  subsetFontFaces.set(family, font)
  return font
}

/** Whether the glyphs that the program itself uses from this font can be rendered. */
export const hasIconFontSubset = (family: string) => subsetOf(family)?.status === 'loaded'

export async function loadIconFontSubset(family: string) {
  await fetchIconFontSubsets()
  await subsetOf(family)?.load()
}

const wholeFonts = new Map<string, FontFace>()

/** Whether all glyphs of this font can be rendered. */
export const hasWholeIconFont = (family: string) => wholeFonts.get(family)?.status === 'loaded'

export async function loadWholeIconFont(family: string) {
  const existing = wholeFonts.get(family)
  const font = existing && existing.status !== 'error' ? existing : new FontFace(family, `url(${urls[family]})`)
  wholeFonts.set(family, font)
  document.fonts.add(await font.load())
}
