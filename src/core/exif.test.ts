import {removeLocation} from './exif'

/** A JPEG whose EXIF data contains the camera and, with `hasLocation`, 47.25 degrees of latitude. */
function photo(hasLocation: boolean) {
  const word = (value: number) => [value & 255, value >> 8]
  const long = (value: number) => [...word(value & 0xffff), ...word(value >>> 16)]
  const entry = (tag: number, type: number, count: number, value: number) => [
    ...word(tag),
    ...word(type),
    ...long(count),
    ...long(value),
  ]
  const exif = [
    // Header: byte order, a fixed number, and the offset of the first directory.
    ...[0x49, 0x49, ...word(42), ...long(8)],
    // First directory: the camera (0x110), and either the offset of the location (0x8825) or the orientation (0x112).
    ...[...word(2), ...entry(0x110, 2, 4, 0x006d6143), ...entry(hasLocation ? 0x8825 : 0x112, 4, 1, 38), ...long(0)],
    // Directory with the location: the offset of the latitude.
    ...[...word(1), ...entry(2, 5, 1, 56), ...long(0)],
    // The latitude as a fraction.
    ...[...long(4725), ...long(100)],
  ]
  const size = exif.length + 8
  const head = [0xff, 0xd8, 0xff, 0xe0, 0, 4, 1, 1, 0xff, 0xe1, size >> 8, size & 255, 0x45, 0x78, 0x69, 0x66, 0, 0]
  return Uint8Array.from([...head, ...exif, 0xff, 0xda, 0, 2])
}

/** Where the EXIF directory with the location begins in `photo(true)`. */
const directory = 18 + 38

test('the location is removed from a photo, and nothing else', () => {
  const photoBytes = photo(true)
  const before = photoBytes.slice()
  expect(removeLocation(photoBytes)).toBe(true)
  const changed = [...photoBytes.keys()].filter(index => photoBytes[index] !== before[index])
  const latitude = before.length - 12
  expect(changed.every(index => index >= directory)).toBe(true)
  expect([...photoBytes.slice(latitude, latitude + 8)]).toEqual(Array(8).fill(0))
  // The location is cleared, but the entry that points to it stays. So a second call still reports a location.
  expect(removeLocation(photoBytes)).toBe(true)
})

test.each([
  ['one of its entries points outside the file', directory + 2 + 8],
  ['the number of its entries is too large', directory],
])('the location is removed even if %s', (_, damagedByte) => {
  const damaged = photo(true)
  damaged[damagedByte] = 255
  expect(removeLocation(damaged)).toBe(true)
  expect(damaged[directory]).toBe(0)
})

test.each([
  ['a photo without a location', photo(false)],
  ['an incomplete photo', photo(true).slice(0, 40)],
  ['a file that is not a photo', Uint8Array.from([1, 2, 3])],
])('%s stays unchanged', (_, bytes) => {
  const before = bytes.slice()
  expect(removeLocation(bytes)).toBe(false)
  expect(bytes).toEqual(before)
})
