type Options = {
  hear(text: string): void
  /** How many characters this client may send at once. */
  most(): number
  /** Gets the beginning of what is longer, and is not read. */
  refuse(beginning: string): void
}

/** A long message comes in parts, after their number. A lone 0 only keeps the connection open. */
export function joinParts({hear, most, refuse}: Options): (text: string) => void {
  let missing = 0
  let parts: string[] = []
  let size = 0
  return text => {
    if (missing > 0) missing--
    else if (/^\d{1,6}$/.test(text)) {
      missing = Number(text)
      return
    }
    size += text.length
    if (parts.length === 0 || size <= most()) parts.push(text)
    if (missing > 0) return
    const [isLong, message] = [size > most(), parts]
    parts = []
    size = 0
    if (isLong) refuse(message[0] ?? '')
    else hear(message.join(''))
  }
}
