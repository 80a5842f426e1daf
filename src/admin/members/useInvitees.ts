import {useMemo} from 'react'
import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'
import {inviteesIn} from './invitees'

async function readKnownEmails() {
  const lists = await Promise.all([Database.fetchAllUsers(), Database.fetchAllUserInvitations()])
  return new Set(lists.flatMap(list => list ?? []).flatMap(({email}) => email?.toLowerCase() ?? []))
}

const nobody = new Set<string>()

/**
 * The people to invite from a pasted text. Existing members and invitations are skipped once their lists have loaded.
 */
export function useInvitees(text: string) {
  const known = useRead(readKnownEmails, []).value ?? nobody
  return useMemo(() => inviteesIn(text, known), [text, known])
}
