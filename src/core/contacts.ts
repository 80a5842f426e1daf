import {isEmail, isPhoneNumber} from './text'

/** What passes the test, and how many entries didn't. */
function sift(entries: string[], isValid: (entry: string) => boolean): [valid: string[], rejected: number] {
  const filled = entries.filter(Boolean)
  const valid = filled.filter(isValid)
  return [valid, filled.length - valid.length]
}

/** Addresses as people paste them: one a line, or "Name <address>, …" from a mail program. */
export function parseEmailList(text: string) {
  const entries = text.replaceAll(' ', '').split(/[\n\t,]/)
  return sift(
    entries.map(entry => {
      const address = entry.trim()
      return address.slice(address.lastIndexOf('<') + 1).replace(/>$/, '')
    }),
    isEmail,
  )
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
