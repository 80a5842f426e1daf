import allGlyphs from './allGlyphs.json'
import {numberOf, readGlyphId} from './glyphId'
import type {Glyph} from './glyphs'

/** Caches the result for each font. */
function once<Made>(make: (set: string) => Made) {
  const made = new Map<string, Made>()
  return (set: string) => {
    const value = made.get(set) ?? make(set)
    made.set(set, value)
    return value
  }
}

/** The glyphs of a font by name, in the font's own order. */
export const glyphsOf = once(set => {
  const glyphs = new Map<string, Glyph>()
  for (const {family, names, characters} of allGlyphs) {
    if (family.split('-')[0] !== set) continue
    const drawn = Array.from(characters)
    names.split(' ').forEach((name, index) => {
      glyphs.set(name, {family, character: drawn[index] ?? ''})
    })
  }
  return glyphs
})

const numbersOf = once(set => new Map(Array.from(glyphsOf(set), ([name, glyph]) => [numberOf(name), glyph])))

export function glyphById(id?: string) {
  const told = readGlyphId(id)
  return told?.set ? numbersOf(told.set).get(told.number) : undefined
}
