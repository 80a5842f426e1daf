import {numberedGlyphs, openingGlyphs, readableGlyphs} from '#/core/icons'
import {hasFirstIconFont, hasWholeIconFont, loadFirstIconFont, loadIconFont} from '#/device/fonts'
import firstGlyphs from './firstGlyphs.json'
import {readGlyphId} from './glyphId'
import {iconFonts} from './iconFonts'

export type Glyph = {
  family?: string
  character: string
  /** Whether it can be drawn from the first frame; the others need their whole font. */
  isFirst?: boolean
}
/** A catalogue id, or a font and the name of a glyph in it. */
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

/** The glyph that is meant; null for none at all, undefined while only the published lists can tell. */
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

/** The glyph to draw; null for none at all, undefined while it has to be fetched. */
export function glyphAtHand(wish: GlyphWish) {
  const glyph = glyphFor(wish)
  return glyph && !isThere(glyph) ? undefined : glyph
}

/** Brings what the glyph needs: the published lists, if only they know it, and its font. */
export async function fetchGlyph(wish: GlyphWish) {
  if (glyphFor(wish) === undefined) published ??= await import('./publishedGlyphs')
  const glyph = glyphFor(wish)
  if (glyph && !isThere(glyph)) await (glyph.isFirst ? loadFirstIconFont : loadIconFont)(glyph.family ?? '')
}
