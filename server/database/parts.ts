type Options = {
  onMessage(text: string): void
  /** The number of characters that this client may send at once. */
  maxLength(): number
  /** Called with the beginning of a message that is too long, instead of `onMessage`. */
  onTooLong(beginning: string): void
}

/**
 * Joins the parts of long messages. The client sends the number of parts first, and then each part as a message of its
 * own. If it sends the number 0, no parts follow: this only keeps the connection open.
 */
export function joinParts({onMessage, maxLength, onTooLong}: Options): (text: string) => void {
  let remaining = 0
  let parts: string[] = []
  let size = 0
  return text => {
    if (remaining > 0) remaining--
    else if (/^\d{1,6}$/.test(text)) {
      remaining = Number(text)
      return
    }
    size += text.length
    if (parts.length === 0 || size <= maxLength()) parts.push(text)
    if (remaining > 0) return
    const [isLong, message] = [size > maxLength(), parts]
    parts = []
    size = 0
    if (isLong) onTooLong(message[0] ?? '')
    else onMessage(message.join(''))
  }
}

const partSize = 16_384

/**
 * Splits long outgoing messages in the same way, so that a client with a slow connection notices that data is arriving.
 */
export function splitIntoParts(message: Buffer): (string | Buffer)[] {
  const parts: Buffer[] = []
  for (let from = 0; from < message.length; ) {
    let to = from + partSize
    while (isWithinCharacter(message[to])) to--
    parts.push(message.subarray(from, to))
    from = to
  }
  return parts.length > 1 ? [String(parts.length), ...parts] : parts
}

/** Whether this byte continues a character. In UTF-8, such bytes begin with the bits 10. */
const isWithinCharacter = (byte = 0) => byte >> 6 === 0b10
