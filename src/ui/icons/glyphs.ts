import {numberedGlyphs, openingGlyphs, readableGlyphs} from '#/core/icons'
import {hasFirstIconFont, hasWholeIconFont, loadFirstIconFont, loadIconFont} from '#/device/fonts'
import firstGlyphs from './firstGlyphs.json'
import {readGlyphId} from './glyphId'
import {iconFonts} from './iconFonts'

export type Glyph = {
  family?: string
  character: string
  /** Whether the glyph is available from the first frame. The others need their whole font. */
  isFirst?: boolean
}
/** An id in the catalogue, or an icon font and the name of a glyph. */
export type GlyphWish = {icon?: string; set?: string; name?: string}

const named = new Map(
  [...readableGlyphs, ...openingGlyphs, ...numberedGlyphs].map(([id, set, name]) => [id, {set, name}]),
)

const first = new Map<string, Glyph>()
for (const [family, glyphs] of Object.entries(firstGlyphs)) {
  for (const [name, character] of Object.entries<string>(glyphs)) {
    first.set(`${family.split('-')[0]} ${name}`, {family, character, isFirst: true})
  }
}

let published: typeof import('./publishedGlyphs') | undefined

/** Looks up a glyph. Null if there is none, undefined if the lists of published glyphs must be loaded first. */
function glyphFor({icon = '', set, name}: GlyphWish): Glyph | null | undefined {
  if (readGlyphId(icon)) {
    if (!published) return undefined
    const stored = published.glyphById(icon)
    if (stored) return stored
  }
  const place = named.get(icon) ?? (set && name ? {set, name} : {set: 'SimpleLineIcons', name: 'notebook'})
  if (!iconFonts.includes(place.set)) return null
  return (
    first.get(`${place.set} ${place.name}`) ??
    (published && (published.glyphsOf(place.set).get(place.name) ?? {character: '?', isFirst: true}))
  )
}

const isThere = ({family, isFirst}: Glyph) => !family || (isFirst ? hasFirstIconFont(family) : hasWholeIconFont(family))

/** The glyph to render. Null if there is none, undefined if it must be loaded first. */
export function glyphAtHand(wish: GlyphWish) {
  const glyph = glyphFor(wish)
  return glyph && !isThere(glyph) ? undefined : glyph
}

/** Loads what the glyph needs: its font, and the lists of published glyphs if only they contain it. */
export async function fetchGlyph(wish: GlyphWish) {
  if (glyphFor(wish) === undefined) published ??= await import('./publishedGlyphs')
  const glyph = glyphFor(wish)
  if (glyph && !isThere(glyph)) await (glyph.isFirst ? loadFirstIconFont : loadIconFont)(glyph.family ?? '')
}
