import {readEmailList} from '#/core/contacts'

/**
 * Splits a pasted list into the e-mail addresses to invite and the entries to skip. `known` has lower-case addresses.
 */
export function inviteesIn(text: string, known: ReadonlySet<string>) {
  const {valid, skipped: invalid} = readEmailList(text)
  const people = new Set<string>()
  const emails: string[] = []
  const duplicates: string[] = []
  const existing: string[] = []
  for (const email of valid) {
    const normalized = email.toLowerCase()
    const list = people.has(normalized) ? duplicates : known.has(normalized) ? existing : emails
    list.push(email)
    people.add(normalized)
  }
  return {emails, invalid, duplicates, existing}
}
