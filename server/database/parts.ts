type Options = {
  hear(text: string): void
  /** The number of characters that this client may send at once. */
  most(): number
  /** Called with the beginning of a message that is too long, instead of `hear`. */
  refuse(beginning: string): void
}

/** Joins long messages, which arrive in parts after the number of parts. A lone 0 only keeps the connection open. */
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

const partSize = 16_384

/**
 * Splits long outgoing messages in the same way, so that a client with a slow connection notices that data is arriving.
 */
export function inParts(message: Buffer): (string | Buffer)[] {
  const parts: Buffer[] = []
  for (let from = 0; from < message.length; ) {
    let to = from + partSize
    while (isWithinCharacter(message[to])) to--
    parts.push(message.subarray(from, to))
    from = to
  }
  return parts.length > 1 ? [String(parts.length), ...parts] : parts
}

const isWithinCharacter = (byte = 0) => byte >> 6 === 0b10
