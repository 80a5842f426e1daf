import {fromAbroad, isEmail, isPhoneNumber} from './text'

/** "Lee, Ann <…>": a comma or semicolon in a name ends nothing. */
const nameBefore = /(?:(?<=^|[;\n])[^@<>;\t\n]*|"[^"@\n]*"\s*)(?=<)/g
/** Marks that phones and web pages put between letters, where nobody sees them. */
const unseen = /[\u00AD\u200B-\u200F\u202A-\u202E\u2060-\u2069\uFEFF]/g
/** The server refuses to invite other addresses. */
const isInvitable = (address: string) => isEmail(address) && address.length <= 254 && !/[#$/]/.test(address)
/** No address has any of these. */
const betweenWords = /[\s<>()[\]:"“”„«»•|]+/

/**
 * Addresses as people paste them, out of mail programs, spreadsheets and phones. Commas, semicolons, tabs and lines end a
 * piece. Names stand only before an address in brackets: "mary ann@example.org" may be one address with a slip, and what
 * is left of it somebody else's. So a piece that holds more than addresses is left out, and counted.
 */
export function parseEmailList(text: string): [valid: string[], rejected: number] {
  const valid: string[] = []
  let rejected = 0
  for (const piece of text
    .replace(unseen, '')
    .replace(/\bmailto:/gi, '')
    .replace(nameBefore, '')
    .split(/[,;\t\r\n]/)) {
    if (!piece.trim()) continue
    const words = (piece.match(/<[^<>]*>/g)?.join(' ') ?? piece)
      .split(betweenWords)
      .filter(word => /[\p{L}\p{N}]/u.test(word))
      .map(word => word.replace(/^['’‘.]+|['’‘.!?…/]+$/g, ''))
    if (words.length > 0 && words.every(isInvitable)) valid.push(...words)
    else rejected++
  }
  return [valid, rejected]
}

/** The numbers, and how many other entries there are. */
export function parsePhoneNumberList(text: string): [valid: string[], rejected: number] {
  const numbers = text
    .split(/[,\n\t]/)
    .map(entry => fromAbroad(entry).replace(/[()\-\s]/g, ''))
    .filter(Boolean)
  const valid = numbers.filter(isPhoneNumber)
  return [valid, numbers.length - valid.length]
}

/** All that follows the first word is the last name: nobody loses a part of theirs. */
export function splitUserName(fullName: string): [firstName: string, lastName: string] {
  const [first = '', ...rest] = fullName.trim().split(/\s+/)
  return [first, rest.join(' ')]
}
