/*
 * Checks on a tiny handmade JPEG that `clearPlace` wipes the location within the given bytes and
 * leaves photos without one alone.
 */
import {clearPlace} from './photoPlace'

/** A JPEG whose notes name the camera and, if asked, 47.25 degrees of latitude. */
function photo(hasPlace: boolean) {
  const word = (value: number) => [value & 255, value >> 8]
  const long = (value: number) => [...word(value & 0xffff), ...word(value >>> 16)]
  const entry = (tag: number, kind: number, count: number, value: number) => [
    ...word(tag),
    ...word(kind),
    ...long(count),
    ...long(value),
  ]
  // Offsets count from the start of the notes: tables at 8 and 38, then the latitude at 56 as 4725
  // / 100.
  const notes = [
    ...[0x49, 0x49, ...word(42), ...long(8)],
    ...[...word(2), ...entry(0x110, 2, 4, 0x006d6143), ...entry(hasPlace ? 0x8825 : 0x112, 4, 1, 38), ...long(0)],
    ...[...word(1), ...entry(2, 5, 1, 56), ...long(0)],
    ...[...long(4725), ...long(100)],
  ]
  // The length includes its own 2 bytes and the 6 of the Exif mark.
  const size = notes.length + 8
  const head = [0xff, 0xd8, 0xff, 0xe0, 0, 4, 1, 1, 0xff, 0xe1, size >> 8, size & 255, 0x45, 0x78, 0x69, 0x66, 0, 0]
  return Uint8Array.from([...head, ...notes, 0xff, 0xda, 0, 2])
}

test('a photo no longer tells where it was taken, and keeps the rest', () => {
  const taken = photo(true)
  const before = taken.slice()
  expect(clearPlace(taken)).toBe(true)
  const changed = [...taken.keys()].filter(at => taken[at] !== before[at])
  const latitude = before.length - 12
  expect(changed.every(at => at >= 18 + 38)).toBe(true)
  expect([...taken.slice(latitude, latitude + 8)]).toEqual(Array(8).fill(0))
  // The first table still points to the emptied one, so a second call finds it again.
  expect(clearPlace(taken)).toBe(true)
})

// Cut at 40 bytes, the notes end before their second entry, so reading it throws before anything
// is cleared.
test.each([
  ['a photo without a place', photo(false)],
  ['a photo that was cut off', photo(true).slice(0, 40)],
  ['no photo', Uint8Array.from([1, 2, 3])],
])('%s stays as it is', (_, bytes) => {
  const before = bytes.slice()
  expect(clearPlace(bytes)).toBe(false)
  expect(bytes).toEqual(before)
})
