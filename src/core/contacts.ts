import {fromAbroad, isEmail, isPhoneNumber} from './text'

/** "Lee, Ann <…>", "Lee, Ann (…)": a comma or semicolon in a name ends nothing. */
const nameBefore = /(?:(?<=^|[;\n])[^@<>;\t\n]*|"[^"@\n]*"\s*)(?=<|\([^()\s]+@)/g
/** "(mother, work)" */
const remark = /\([^()@\r\n]*\)/g
/** "1.", "E-mail:", "2. Ann:" */
const label = /^\s*(?:[^@]*:|\d+[.)])\s/
/** "ann@example.org +1 555 0100" */
const phoneAfter = /(@\S+)\s+\+?\d[\d\s./-]*$/
/** Marks that phones and web pages put between letters, where nobody sees them. */
const unseen = /[\u00AD\u200B-\u200F\u202A-\u202E\u2060-\u2069\uFEFF]/g
/** The server refuses to invite other addresses. */
const isInvitable = (address: string) => isEmail(address) && address.length <= 254 && !/[#$/]/.test(address)
/** No address has any of these. */
const betweenWords = /[\s<>()[\]:"“”„«»•|]+/

/** The addresses in a piece of a list; none where it isn't beyond doubt which they are. */
function addressesIn(piece: string) {
  const isNamed = !piece.replace(/\([^()]*\)/g, '').includes('@')
  const marked = piece.match(isNamed ? /\([^()]*\)/g : /<[^<>]*>/g)
  const words = (marked?.join(' ') ?? piece.replace(label, '').replace(phoneAfter, '$1'))
    .split(betweenWords)
    .filter(word => /[\p{L}\p{N}]/u.test(word))
    .map(word => word.replace(/^['’‘.]+|['’‘.!?…/]+$/g, ''))
  return words.every(isInvitable) ? words : []
}

/**
 * Addresses as people paste them, out of mail programs, spreadsheets and phones, and what is left out. Commas, semicolons,
 * tabs and lines end a piece. Names stand only in cells of their own and beside an address in brackets:
 * "mary ann@example.org" may be one address with a slip, and what is left of it somebody else's.
 */
export function readEmailList(text: string) {
  const valid: string[] = []
  const skipped: string[] = []
  const lines = text
    .replace(unseen, '')
    .replace(/\bmailto:/gi, '')
    .replace(remark, ' ')
    .replace(nameBefore, '')
    .split(/[\r\n]+/)
  for (const line of lines) {
    const pieces = line.split(/[,;\t]/).map(piece => ({piece: piece.trim(), addresses: addressesIn(piece)}))
    // Beside an address in a spreadsheet stand names and numbers.
    const isRow = line.includes('\t') && pieces.some(({addresses}) => addresses.length > 0)
    for (const {piece, addresses} of pieces) {
      valid.push(...addresses)
      if (addresses.length === 0 && piece && (!isRow || piece.includes('@'))) skipped.push(piece)
    }
  }
  return {valid, skipped}
}

export function parseEmailList(text: string): [valid: string[], rejected: number] {
  const {valid, skipped} = readEmailList(text)
  return [valid, skipped.length]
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
