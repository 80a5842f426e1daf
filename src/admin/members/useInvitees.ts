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
 * The people to invite from a pasted text. As soon as the lists of members and invitations have loaded, the people on
 * them are skipped.
 */
export function useInvitees(text: string) {
  const existingEmails = useRead(readExistingEmails, []).value ?? noEmails
  return useMemo(() => splitInvitees(text, existingEmails), [text, existingEmails])
}
