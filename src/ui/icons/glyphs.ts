import {featuredGlyphs, readableIDGlyphs, uuidGlyphs} from '#/core/icons'
import {hasIconFontSubset, hasWholeIconFont, loadIconFontSubset, loadWholeIconFont} from '#/device/fonts'
import fontSubsetGlyphs from './fontSubsetGlyphs.json'
import {parseGlyphId} from './glyphId'
import {iconFonts} from './iconFonts'

export type Glyph = {
  family?: string
  character: string
  /**
   * Whether the glyph is in one of the font subsets, which load first. They contain only the glyphs that the program
   * itself uses. All other glyphs need the complete font.
   */
  isInFontSubset?: boolean
}
/** The id of an icon, or an icon font (`set`) and the name of a glyph in it. */
export type GlyphRequest = {icon?: string; set?: string; name?: string}

/** Font and name of each glyph with a fixed id. All other ids are computed from the glyph's name: see `glyphId`. */
const namesById = new Map(
  [...readableIDGlyphs, ...featuredGlyphs, ...uuidGlyphs].map(([id, set, name]) => [id, {set, name}]),
)

/** The glyphs in the font subsets. The keys consist of icon font and name, such as "Feather edit". */
const programGlyphs = new Map<string, Glyph>()
for (const [family, glyphs] of Object.entries(fontSubsetGlyphs)) {
  // Some icon fonts consist of several families, such as "FontAwesome5-Solid" and "FontAwesome5-Brands".
  const [set] = family.split('-')
  for (const [name, character] of Object.entries<string>(glyphs)) {
    programGlyphs.set(`${set} ${name}`, {family, character, isInFontSubset: true})
  }
}

/**
 * The lists of all glyphs. They are large, so they are loaded only for computed ids, and for glyphs that the small
 * fonts lack.
 */
let allGlyphs: typeof import('./allGlyphs') | undefined

/**
 * Looks up a glyph. The result is
 * - null if there is no such font
 * - undefined if `allGlyphs` must be loaded first
 * - a question mark if the font has no glyph with this name
 */
function lookUpGlyph({icon = '', set, name}: GlyphRequest): Glyph | null | undefined {
  if (parseGlyphId(icon)) {
    if (!allGlyphs) return undefined
    const stored = allGlyphs.glyphById(icon)
    if (stored) return stored
  }
  const font = namesById.get(icon) ?? (set && name ? {set, name} : {set: 'SimpleLineIcons', name: 'notebook'})
  if (!iconFonts.includes(font.set)) return null
  return (
    programGlyphs.get(`${font.set} ${font.name}`) ??
    (allGlyphs && (allGlyphs.glyphsOf(font.set).get(font.name) ?? {character: '?', isInFontSubset: true}))
  )
}

const isFontLoaded = ({family, isInFontSubset}: Glyph) =>
  !family || (isInFontSubset ? hasIconFontSubset(family) : hasWholeIconFont(family))

/** The glyph to render. Null if there is none, undefined if it must be loaded first. */
export function findLoadedGlyph(request: GlyphRequest) {
  const glyph = lookUpGlyph(request)
  return glyph && !isFontLoaded(glyph) ? undefined : glyph
}

/** Loads the glyph's font, and before that `allGlyphs`, if the glyph can be found only there. */
export async function loadGlyph(request: GlyphRequest) {
  if (lookUpGlyph(request) === undefined) allGlyphs ??= await import('./allGlyphs')
  const glyph = lookUpGlyph(request)
  if (glyph && !isFontLoaded(glyph))
    await (glyph.isInFontSubset ? loadIconFontSubset : loadWholeIconFont)(glyph.family ?? '')
}
