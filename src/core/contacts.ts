import {isEmail, isPhoneNumber} from './text'

/** What passes the test, and how many entries didn't. */
function sift(entries: string[], isValid: (entry: string) => boolean): [valid: string[], rejected: number] {
  const filled = entries.filter(Boolean)
  const valid = filled.filter(isValid)
  return [valid, filled.length - valid.length]
}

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
 * piece, and each address in it counts. Nothing is put together that was written apart: it might be somebody else's.
 */
export function parseEmailList(text: string): [valid: string[], rejected: number] {
  const valid: string[] = []
  let rejected = 0
  for (const piece of text
    .replace(unseen, '')
    .replace(nameBefore, '')
    .split(/[,;\t\r\n]/)) {
    if (!piece.trim()) continue
    const words = piece.split(betweenWords).filter(word => word.includes('@'))
    const [addresses, odd] = sift(
      words.map(word => word.replace(/^['’‘.]+|['’‘.!?…/]+$/g, '')),
      isInvitable,
    )
    valid.push(...addresses)
    rejected += odd || (addresses.length > 0 ? 0 : 1)
  }
  return [valid, rejected]
}

export const parsePhoneNumberList = (text: string) =>
  sift(
    text
      .replace(/[\n\t]/g, ',')
      .replace(/[()\-\s]/g, '')
      .split(','),
    isPhoneNumber,
  )

/** All that follows the first word is the last name: nobody loses a part of theirs. */
export function splitUserName(fullName: string): [firstName: string, lastName: string] {
  const [first = '', ...rest] = fullName.trim().split(/\s+/)
  return [first, rest.join(' ')]
}
