import allGlyphs from './allGlyphs.json'
import {hashOf, parseGlyphId} from './glyphId'
import type {Glyph} from './glyphs'

/** Caches the result for each font. */
function cachedByFont<Value>(compute: (set: string) => Value) {
  const cache = new Map<string, Value>()
  return (set: string) => {
    const value = cache.get(set) ?? compute(set)
    cache.set(set, value)
    return value
  }
}

/** The glyphs of a font by name, in the font's own order. */
export const glyphsOf = cachedByFont(set => {
  const glyphs = new Map<string, Glyph>()
  for (const {family, names, characters} of allGlyphs) {
    // Some icon fonts consist of several families, such as "FontAwesome5-Solid" and "FontAwesome5-Brands".
    if (family.split('-')[0] !== set) continue
    const characterList = Array.from(characters)
    names.split(' ').forEach((name, index) => {
      glyphs.set(name, {family, character: characterList[index] ?? ''})
    })
  }
  return glyphs
})

const glyphsByHash = cachedByFont(set => new Map(Array.from(glyphsOf(set), ([name, glyph]) => [hashOf(name), glyph])))

/** Finds a glyph by an id that `glyphId` has computed from its name. */
export function glyphById(id?: string) {
  const parsed = parseGlyphId(id)
  return parsed?.set ? glyphsByHash(parsed.set).get(parsed.hash) : undefined
}
