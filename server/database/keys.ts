import {randomInt} from 'node:crypto'
import {Refusal} from '../records.ts'

const forbidden = /[.#$[\]/]|\p{Cc}/u
const mostBytes = 768
const mostLevels = 32

/** A name under which something is stored, or a refusal that says what is wrong with it. */
export function checkKey(key: string): string {
  if (key === '' || key === '__proto__' || forbidden.test(key) || Buffer.byteLength(key) > mostBytes) {
    throw new Refusal(`"${key.slice(0, 60)}" can't name a record: no . # $ [ ] / and at most ${mostBytes} bytes.`)
  }
  return key
}

/** The names along a path. Empty segments count for nothing: "/a//b/" is "a/b". */
export function splitPath(path: string): string[] {
  const keys = path.split('/').filter(key => key !== '')
  checkDepth(keys.length)
  keys.forEach(checkKey)
  return keys
}

export function checkDepth(levels: number): void {
  if (levels > mostLevels) throw new Refusal(`Records can't lie deeper than ${mostLevels} levels.`)
}

/** Whole numbers come first, by value; then all other names, letter by letter. */
export function compareKeys(a: string, b: string): number {
  if (a === b) return 0
  const x = wholeNumber(a)
  const y = wholeNumber(b)
  if (x !== null && y !== null) return x - y || a.length - b.length
  if (x !== null) return -1
  if (y !== null) return 1
  return a < b ? -1 : 1
}

function wholeNumber(key: string): number | null {
  // Nearly every name ends in a letter or is longer than a number: no need to look closer.
  const last = key.charCodeAt(key.length - 1)
  if (last < 48 || last > 57 || !/^-?0*\d{1,10}$/.test(key)) return null
  const value = Number(key)
  return value === (value | 0) ? value : null
}

const alphabet = '-0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZ_abcdefghijklmnopqrstuvwxyz'

/** A number as so many characters, which sort as the numbers do. */
export function spell(value: number, length: number): string {
  let text = ''
  for (let rest = value; text.length < length; rest = Math.floor(rest / 64)) text = alphabet.charAt(rest % 64) + text
  return text
}

let lastTime = 0
let tail: number[] = []
/** Clocks are put back by so much at a time without anybody noticing. */
const smallCorrection = 60_000

/** A push id: 8 characters of time and 12 random ones, which count up within one millisecond. */
export function newKey(): string {
  const now = Date.now()
  if (now > lastTime || now < lastTime - smallCorrection) {
    lastTime = now
    tail = Array.from({length: 12}, () => randomInt(64))
  } else {
    const place = tail.findLastIndex(digit => digit < 63)
    tail = tail.map((digit, at) => (at < place ? digit : at === place ? digit + 1 : 0))
  }
  return spell(lastTime, 8) + tail.map(digit => spell(digit, 1)).join('')
}
