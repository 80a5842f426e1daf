/** Bytes per value, by EXIF data type. */
const sizes = [0, 1, 1, 2, 4, 8, 1, 1, 2, 4, 8, 4, 8]

const markers = {
  jpeg: 0xffd8,
  metadata: 0xffe1,
  imageData: 0xffda,
  location: 0x8825,
  exif: 0x45786966,
  littleEndian: 0x4949,
}

/**
 * Clears all entries of an EXIF directory, and the values that they point to. A directory consists of the number of
 * entries (2 bytes) and the entries. Each has 12 bytes: its tag, the data type, the number of values, and either the
 * values or their offset.
 */
function clearDirectory(photo: DataView, exifStart: number, directory: number, isLittleEndian: boolean) {
  const count = photo.getUint16(directory, isLittleEndian)
  // In a damaged photo, the count may be too large.
  const end = Math.min(directory + 2 + 12 * count, photo.byteLength - 11)
  for (let entry = directory + 2; entry < end; entry += 12) {
    const size = (sizes[photo.getUint16(entry + 2, isLittleEndian)] ?? 0) * photo.getUint32(entry + 4, isLittleEndian)
    const value = size > 4 ? exifStart + photo.getUint32(entry + 8, isLittleEndian) : entry + 8
    // A damaged entry may point outside the file. The others must be cleared anyway.
    for (let offset = value; offset < Math.min(value + size, photo.byteLength); offset++) photo.setUint8(offset, 0)
  }
  photo.setUint16(directory, 0, isLittleEndian)
}

/** Clears the location in the EXIF data that begins at `exifStart`. Returns whether it contained a location. */
function clearLocation(photo: DataView, exifStart: number) {
  const isLittleEndian = photo.getUint16(exifStart) === markers.littleEndian
  const directory = exifStart + photo.getUint32(exifStart + 4, isLittleEndian)
  const count = photo.getUint16(directory, isLittleEndian)
  for (let entry = directory + 2; entry < directory + 2 + 12 * count; entry += 12) {
    if (photo.getUint16(entry, isLittleEndian) !== markers.location) continue
    clearDirectory(photo, exifStart, exifStart + photo.getUint32(entry + 8, isLittleEndian), isLittleEndian)
    return true
  }
  return false
}

/** Removes the location (GPS data) from the EXIF data of a JPEG. Returns whether it contained a location. */
export function removeLocation({buffer, byteOffset, byteLength}: Uint8Array) {
  const photo = new DataView(buffer, byteOffset, byteLength)
  try {
    if (photo.getUint16(0) !== markers.jpeg) return false
    for (let segment = 2; photo.getUint16(segment) !== markers.imageData; segment += 2 + photo.getUint16(segment + 2)) {
      const isExif = photo.getUint16(segment) === markers.metadata && photo.getUint32(segment + 4) === markers.exif
      if (isExif) return clearLocation(photo, segment + 10)
    }
  } catch {
    // An offset points outside the file, so the file is damaged or not a JPEG.
  }
  return false
}
