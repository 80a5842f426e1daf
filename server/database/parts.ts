const longest = 64 * 1024 * 1024

/** A long message comes in parts, after their number. A lone 0 only keeps the connection open. */
export function joinParts(hear: (text: string) => void): (text: string) => void {
  let missing = 0
  let parts: string[] = []
  let size = 0
  return text => {
    if (missing === 0) {
      if (!/^\d{1,6}$/.test(text)) return hear(text)
      missing = Number(text)
      parts = []
      size = 0
      return
    }
    parts.push(text)
    size += text.length
    missing--
    if (size > longest) throw new Error('This message is too long.')
    if (missing === 0) hear(parts.join(''))
  }
}
