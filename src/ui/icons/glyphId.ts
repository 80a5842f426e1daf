import {iconFonts} from './iconFonts'

/** A hash that identifies a glyph within its font. It must never change, since stored ids contain it. */
export function hashOf(name: string) {
  let first = 0x811c9dc5
  let second = 0x9e3779b9
  for (let index = 0; index < name.length; index++) {
    const code = name.charCodeAt(index)
    first = Math.imul(first ^ code, 0x01000193)
    second = Math.imul(second ^ code, 0x85ebca6b)
    second ^= second >>> 13
  }
  return (first >>> 0) * 2 ** 20 + (second >>> 12)
}

/**
 * The id with which records store a glyph. It looks like a UUID, and contains the hash of the glyph's name and the
 * index of its font. Some icons have fixed ids instead: see `src/core/icons.ts`.
 */
export function glyphId(set: string, name: string) {
  const hash = hashOf(name).toString(16).padStart(13, '0')
  const font = iconFonts.indexOf(set).toString(16).padStart(2, '0')
  return `${hash.slice(0, 8)}-${hash.slice(8, 12)}-${hash.slice(12)}000-8000-0000000000${font}`
}

const idPattern = /^([0-9a-f]{8})-([0-9a-f]{4})-([0-9a-f])000-8000-0000000000([0-9a-f]{2})$/

/** Parses an id made by `glyphId`. Null for all other ids. */
export function parseGlyphId(id = '') {
  const parts = idPattern.exec(id)
  if (!parts) return null
  const [, start, middle, end, font = ''] = parts
  return {set: iconFonts[Number.parseInt(font, 16)], hash: Number.parseInt(`${start}${middle}${end}`, 16)}
}
