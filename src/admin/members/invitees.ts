import {parseEmailList} from '#/core/contacts'

/** Whom a pasted list invites, and how many entries of it are passed over. */
export function inviteesIn(text: string, known: ReadonlySet<string>) {
  const [valid, invalidCount] = parseEmailList(text)
  const unique = [...new Set(valid)]
  const emails = unique.filter(email => !known.has(email))
  return {
    emails,
    invalidCount,
    duplicateCount: valid.length - unique.length,
    existingCount: unique.length - emails.length,
  }
}
