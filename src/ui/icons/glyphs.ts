import {numberedGlyphs, openingGlyphs, readableGlyphs} from '#/core/icons'
import {hasFirstIconFont, hasWholeIconFont, loadFirstIconFont, loadIconFont} from '#/device/fonts'
import firstGlyphs from './firstGlyphs.json'
import {readGlyphId} from './glyphId'
import {iconFonts} from './iconFonts'

export type Glyph = {
  family?: string
  character: string
  /**
   * Whether the glyph is in one of the small fonts, which contain the program's own glyphs and load first. The others
   * need their whole font.
   */
  isFirst?: boolean
}
/** An id in the catalogue, or an icon font and the name of a glyph. */
export type GlyphRequest = {icon?: string; set?: string; name?: string}

const namesById = new Map(
  [...readableGlyphs, ...openingGlyphs, ...numberedGlyphs].map(([id, set, name]) => [id, {set, name}]),
)

const programGlyphs = new Map<string, Glyph>()
for (const [family, glyphs] of Object.entries(firstGlyphs)) {
  for (const [name, character] of Object.entries<string>(glyphs)) {
    programGlyphs.set(`${family.split('-')[0]} ${name}`, {family, character, isFirst: true})
  }
}

let publishedGlyphs: typeof import('./publishedGlyphs') | undefined

/**
 * Looks up a glyph. Null if there is no such font, undefined if the lists of published glyphs must be loaded first. An
 * unknown name in a known font results in a question mark.
 */
function lookUpGlyph({icon = '', set, name}: GlyphRequest): Glyph | null | undefined {
  if (readGlyphId(icon)) {
    if (!publishedGlyphs) return undefined
    const stored = publishedGlyphs.glyphById(icon)
    if (stored) return stored
  }
  const font = namesById.get(icon) ?? (set && name ? {set, name} : {set: 'SimpleLineIcons', name: 'notebook'})
  if (!iconFonts.includes(font.set)) return null
  return (
    programGlyphs.get(`${font.set} ${font.name}`) ??
    (publishedGlyphs && (publishedGlyphs.glyphsOf(font.set).get(font.name) ?? {character: '?', isFirst: true}))
  )
}

const isFontLoaded = ({family, isFirst}: Glyph) =>
  !family || (isFirst ? hasFirstIconFont(family) : hasWholeIconFont(family))

/** The glyph to render. Null if there is none, undefined if it must be loaded first. */
export function findLoadedGlyph(request: GlyphRequest) {
  const glyph = lookUpGlyph(request)
  return glyph && !isFontLoaded(glyph) ? undefined : glyph
}

/** Loads what the glyph needs: its font, and the lists of published glyphs if only they contain it. */
export async function fetchGlyph(request: GlyphRequest) {
  if (lookUpGlyph(request) === undefined) publishedGlyphs ??= await import('./publishedGlyphs')
  const glyph = lookUpGlyph(request)
  if (glyph && !isFontLoaded(glyph)) await (glyph.isFirst ? loadFirstIconFont : loadIconFont)(glyph.family ?? '')
}
