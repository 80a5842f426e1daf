import {useMemo} from 'react'
import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'
import {splitInvitees} from './invitees'

async function readExistingEmails() {
  const lists = await Promise.all([Database.fetchAllUsers(), Database.fetchAllUserInvitations()])
  return new Set(lists.flatMap(list => list ?? []).flatMap(({email}) => email?.toLowerCase() ?? []))
}

const noEmails = new Set<string>()

/**
 * Splits a pasted text into the addresses to invite and the entries to skip. Members and invited people are skipped as
 * soon as the lists of them have loaded.
 */
export function useInvitees(text: string) {
  const existingEmails = useRead(readExistingEmails, []).value ?? noEmails
  return useMemo(() => splitInvitees(text, existingEmails), [text, existingEmails])
}
