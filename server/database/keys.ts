import {randomInt} from 'node:crypto'
import {RefusedError} from '../records.ts'

const forbidden = /[.#$[\]/]|\p{Cc}/u
const maxBytes = 768
const maxLevels = 32

/** Returns the key if it is valid. Otherwise throws an error with the reason. */
export function checkKey(key: string): string {
  if (key === '' || key === '__proto__' || forbidden.test(key) || Buffer.byteLength(key) > maxBytes) {
    throw new RefusedError(`"${key.slice(0, 60)}" can't name a record: no . # $ [ ] / and at most ${maxBytes} bytes.`)
  }
  return key
}

/** Splits a path into keys. Empty segments are ignored: "/a//b/" is "a/b". */
export function splitPath(path: string): string[] {
  const keys = path.split('/').filter(key => key !== '')
  checkDepth(keys.length)
  keys.forEach(checkKey)
  return keys
}

export function checkDepth(levels: number): void {
  if (levels > maxLevels) throw new RefusedError(`Records can't lie deeper than ${maxLevels} levels.`)
}

/** Integers come first, sorted by value, then all other keys in alphabetical order. */
export function compareKeys(a: string, b: string): number {
  if (a === b) return 0
  const x = wholeNumber(a)
  const y = wholeNumber(b)
  if (x !== null && y !== null) return x - y || a.length - b.length
  if (x !== null) return -1
  if (y !== null) return 1
  return a < b ? -1 : 1
}

/** The key as a number if it is a 32-bit integer. Otherwise null: the database sorts such keys as texts. */
function wholeNumber(key: string): number | null {
  // Checks the last character first, which is faster than the regular expression: most keys don't end in a digit.
  const last = key.charCodeAt(key.length - 1)
  if (last < 48 || last > 57 || !/^-?0*\d{1,10}$/.test(key)) return null
  const value = Number(key)
  return value === (value | 0) ? value : null
}

/** The 64 digits of push ids, sorted by character code. */
const alphabet = '-0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZ_abcdefghijklmnopqrstuvwxyz'

/** Encodes a number in base 64 with a fixed length, so that the texts sort like the numbers. */
export function encode(value: number, length: number): string {
  let text = ''
  for (let rest = value; text.length < length; rest = Math.floor(rest / 64)) text = alphabet.charAt(rest % 64) + text
  return text
}

let lastTime = 0
let randomDigits: number[] = []
/**
 * If the clock is set back by at most this time, in ms, new keys continue from the last one, so that they stay in
 * order.
 */
const smallCorrection = 60_000

/** A push id: 8 characters for the time and 12 random ones, which count up within the same millisecond. */
export function newKey(): string {
  const now = Date.now()
  if (now > lastTime || now < lastTime - smallCorrection) {
    lastTime = now
    randomDigits = Array.from({length: 12}, () => randomInt(64))
  } else {
    const index = randomDigits.findLastIndex(digit => digit < 63)
    randomDigits = randomDigits.map((digit, position) =>
      position < index ? digit : position === index ? digit + 1 : 0,
    )
  }
  return encode(lastTime, 8) + randomDigits.map(digit => encode(digit, 1)).join('')
}
