import {loadIconFont} from '#/device/fonts'
import firstGlyphs from './firstGlyphs.json'
import {readGlyphId} from './glyphId'
import {iconFonts} from './iconFonts'
import {numberedGlyphs, openingGlyphs, readableGlyphs} from './namedGlyphs'

export type Glyph = {family: string; character: string}
/** A catalogue id, or a font and the name of a glyph in it. */
export type GlyphWish = {icon?: string; set?: string; name?: string}

const named = new Map(
  [...readableGlyphs, ...openingGlyphs, ...numberedGlyphs].map(([id, set, name]) => [id, {set, name}]),
)

const atHand = new Map<string, Glyph>()
for (const [family, glyphs] of Object.entries(firstGlyphs)) {
  for (const [name, character] of Object.entries<string>(glyphs)) {
    atHand.set(`${family.split('-')[0]} ${name}`, {family, character})
  }
}

function placeOf({icon = '', set, name}: GlyphWish) {
  return named.get(icon) ?? (set && name ? {set, name} : {set: 'SimpleLineIcons', name: 'notebook'})
}

/** The glyph to draw; null for none at all, undefined while only the published lists can tell. */
export function glyphAtHand(wish: GlyphWish): Glyph | null | undefined {
  if (readGlyphId(wish.icon)) return undefined
  const {set, name} = placeOf(wish)
  return iconFonts.includes(set) ? atHand.get(`${set} ${name}`) : null
}

/** The same from the published lists, once they and the glyph's whole font are there. */
export async function findGlyph(wish: GlyphWish): Promise<Glyph | null> {
  const {glyphById, glyphsOf} = await import('./publishedGlyphs')
  const {set, name} = placeOf(wish)
  if (!iconFonts.includes(set)) return null
  const glyph = glyphById(wish.icon) ?? glyphsOf(set).get(name) ?? {family: set, character: '?'}
  await loadIconFont(glyph.family)
  return glyph
}
