import {readEmailList} from '#/core/contacts'

/**
 * Splits a pasted list into the e-mail addresses to invite and the entries to skip. `existingEmails` contains the
 * addresses of members and invitations in lower case.
 */
export function splitInvitees(text: string, existingEmails: ReadonlySet<string>) {
  const {valid, skipped: invalid} = readEmailList(text)
  const seenEmails = new Set<string>()
  const emails: string[] = []
  const duplicates: string[] = []
  const existing: string[] = []
  for (const email of valid) {
    const normalized = email.toLowerCase()
    const list = seenEmails.has(normalized) ? duplicates : existingEmails.has(normalized) ? existing : emails
    list.push(email)
    seenEmails.add(normalized)
  }
  return {emails, invalid, duplicates, existing}
}
