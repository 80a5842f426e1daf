/** How many bytes a value of each kind takes. */
const sizes = [0, 1, 1, 2, 4, 8, 1, 1, 2, 4, 8, 4, 8]

const marks = {picture: 0xffd8, notes: 0xffe1, content: 0xffda, place: 0x8825, exif: 0x45786966, backwards: 0x4949}

/** Clears the entries of a table of the camera's notes, with the values that they point to. */
function clearTable(photo: DataView, notes: number, table: number, isBackwards: boolean) {
  const count = photo.getUint16(table, isBackwards)
  for (let entry = table + 2; entry < table + 2 + 12 * count; entry += 12) {
    const size = (sizes[photo.getUint16(entry + 2, isBackwards)] ?? 0) * photo.getUint32(entry + 4, isBackwards)
    const value = size > 4 ? notes + photo.getUint32(entry + 8, isBackwards) : entry + 8
    for (let at = value; at < value + size; at++) photo.setUint8(at, 0)
  }
  photo.setUint16(table, 0, isBackwards)
}

function clearNotes(photo: DataView, notes: number) {
  const isBackwards = photo.getUint16(notes) === marks.backwards
  const table = notes + photo.getUint32(notes + 4, isBackwards)
  const count = photo.getUint16(table, isBackwards)
  for (let entry = table + 2; entry < table + 2 + 12 * count; entry += 12) {
    if (photo.getUint16(entry, isBackwards) !== marks.place) continue
    clearTable(photo, notes, notes + photo.getUint32(entry + 8, isBackwards), isBackwards)
    return true
  }
  return false
}

/** Cameras note in a JPEG where it was taken. Takes that out and tells whether it was there; the rest stays. */
export function clearPlace({buffer, byteOffset, byteLength}: Uint8Array) {
  const photo = new DataView(buffer, byteOffset, byteLength)
  try {
    if (photo.getUint16(0) !== marks.picture) return false
    for (let part = 2; photo.getUint16(part) !== marks.content; part += 2 + photo.getUint16(part + 2)) {
      const isExif = photo.getUint16(part) === marks.notes && photo.getUint32(part + 4) === marks.exif
      if (isExif) return clearNotes(photo, part + 10)
    }
  } catch {
    // A pointer led out of the file: it isn't what it looks like.
  }
  return false
}
