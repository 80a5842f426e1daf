/** Black on light colours, white on dark ones and on those that can't be read. */
export function readableOn(color: unknown) {
  const hex = /^#([\da-f]{2})([\da-f]{2})([\da-f]{2})$/i.exec(String(color))
  if (!hex) return 'white'
  const [red = 0, green = 0, blue = 0] = hex.slice(1).map(part => Number.parseInt(part, 16))
  return (299 * red + 587 * green + 114 * blue) / 1000 >= 128 ? 'black' : 'white'
}
