import {parseEmailList} from '#/core/contacts'

/** The people to invite from a pasted list, and how many entries are left out. `known`: addresses in small letters. */
export function inviteesIn(text: string, known: ReadonlySet<string>) {
  const [valid, invalidCount] = parseEmailList(text)
  const people = new Map<string, string>()
  for (const email of valid) if (!people.has(email.toLowerCase())) people.set(email.toLowerCase(), email)
  const unique = [...people.values()]
  const emails = unique.filter(email => !known.has(email.toLowerCase()))
  return {
    emails,
    invalidCount,
    duplicateCount: valid.length - unique.length,
    existingCount: unique.length - emails.length,
  }
}
