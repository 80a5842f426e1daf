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
    const address = email.toLowerCase()
    const list = people.has(address) ? duplicates : known.has(address) ? existing : emails
    list.push(email)
    people.add(address)
  }
  return {emails, invalid, duplicates, existing}
}
