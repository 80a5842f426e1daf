import {allAdminPrivileges} from '#/core/adminPrivileges'
import {Database} from '#/services/Database'
import {Firebase} from '#/services/Firebase'
import {useRead} from '#/ui/reading'
import {managesMembers} from './managesMembers'

async function isLastAdmin() {
  const members = (await Database.fetchAllUsers()) ?? []
  const admins = members.filter(({privileges}) => privileges?.ManageUsers)
  return admins.length === 1 && admins[0]?.uid === Firebase.getUserID()
}

/**
 * What the last one who manages an app's members reads before they give that up, on whichever way. Undefined while
 * somebody else does, and for changes of somebody else than the viewer.
 */
export function useLastAdminWarning(uid?: string) {
  const isLast = useRead(async () => uid === Firebase.getUserID() && managesMembers() && isLastAdmin(), [uid]).value
  if (!isLast) return undefined
  return `Only you have the superpower "${allAdminPrivileges.ManageUsers.name}". Without you, nobody can manage this app's members or give superpowers. Please give it to somebody else first.`
}
