import {isEmail, isPhoneNumber, withoutTrunkPrefix} from './text'

/** The name in "Lee, Ann <…>" or "Lee, Ann (…)". Its comma or semicolon doesn't separate entries. */
const precedingName = /(?:(?<=^|[;\n])[^@<>;\t\n]*|"[^"@\n]*"\s*)(?=<|\([^()\s]+@)/g
/** "(mother, work)" */
const remark = /\([^()@\r\n]*\)/g
/** "1.", "E-mail:", "2. Ann:" */
const label = /^\s*(?:[^@]*:|\d+[.)])\s/
/** "ann@example.org +1 555 0100" */
const trailingPhone = /(@\S+)\s+\+?\d[\d\s./-]*$/
/** Invisible characters, such as soft hyphens and direction marks, which are often copied from phones and web pages. */
const invisibleCharacters = /[\u00AD\u200B-\u200F\u202A-\u202E\u2060-\u2069\uFEFF]/g
/**
 * Whether to accept this address. Stricter than `isEmail`, which also accepts typos such as "ann@example.org/home", and
 * addresses that are too long for the server.
 */
const isInvitable = (email: string) => isEmail(email) && email.length <= 254 && !/[#$/]/.test(email)
/** Characters that separate words. No e-mail address contains them. */
const wordSeparators = /[\s<>()[\]:"“”„«»•|]+/

/**
 * Returns the e-mail addresses in one entry of a list. If other words stand beside an address without brackets, the
 * result is empty: they may be part of an address with a typo.
 */
function emailsIn(entry: string) {
  const isInParentheses = !entry.replace(/\([^()]*\)/g, '').includes('@')
  const bracketTexts = entry.match(isInParentheses ? /\([^()]*\)/g : /<[^<>]*>/g)
  const words = (bracketTexts?.join(' ') ?? entry.replace(label, '').replace(trailingPhone, '$1'))
    .split(wordSeparators)
    .filter(word => /[\p{L}\p{N}]/u.test(word))
    .map(word => word.replace(/^['’‘.]+|['’‘.!?…/]+$/g, ''))
  return words.every(isInvitable) ? words : []
}

/**
 * Reads e-mail addresses from a list that was pasted from a mail program, spreadsheet or phone. Entries are separated
 * by commas, semicolons, tabs and line breaks. `skipped` contains the entries without a clear address.
 *
 * Names are accepted only in cells of their own, or next to an address in brackets. Otherwise, a typo could invite the
 * wrong person: "mary ann@example.org" may mean "maryann@example.org", but would invite "ann@example.org".
 */
export function readEmailList(text: string) {
  const valid: string[] = []
  const skipped: string[] = []
  const lines = text
    .replace(invisibleCharacters, '')
    .replace(/\bmailto:/gi, '')
    .replace(remark, ' ')
    .replace(precedingName, '')
    .split(/[\r\n]+/)
  for (const line of lines) {
    const entries = line.split(/[,;\t]/).map(entry => ({entry: entry.trim(), emails: emailsIn(entry)}))
    // In a spreadsheet's row, the cells next to the address contain names and numbers. Don't report them as skipped.
    // Tabs or semicolons separate the cells. Mail programs also put semicolons between addresses, but write the
    // addresses in brackets.
    const hasCells = line.includes('\t') || (line.includes(';') && !/[<(]/.test(line))
    const isRow = hasCells && entries.some(({emails}) => emails.length > 0)
    for (const {entry, emails} of entries) {
      valid.push(...emails)
      if (emails.length === 0 && entry && (!isRow || entry.includes('@'))) skipped.push(entry)
    }
  }
  return {valid, skipped}
}

export function parseEmailList(text: string): [valid: string[], rejected: number] {
  const {valid, skipped} = readEmailList(text)
  return [valid, skipped.length]
}

/** Returns the valid numbers and counts the other entries. */
export function parsePhoneNumberList(text: string): [valid: string[], rejected: number] {
  const numbers = text
    .split(/[,\n\t]/)
    // "+44 (0)20 7946 0958" is dialled without the "(0)", the trunk prefix.
    .map(entry => withoutTrunkPrefix(entry).replace(/[()\-\s]/g, ''))
    .filter(Boolean)
  const valid = numbers.filter(isPhoneNumber)
  return [valid, numbers.length - valid.length]
}

/** Splits a full name. Everything after the first word is the last name, so that no part is lost. */
export function splitUserName(fullName: string): [firstName: string, lastName: string] {
  const [first = '', ...rest] = fullName.trim().split(/\s+/)
  return [first, rest.join(' ')]
}
