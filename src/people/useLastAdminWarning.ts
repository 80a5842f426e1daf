import {allAdminPrivileges} from '#/core/adminPrivileges'
import {Database} from '#/services/Database'
import {Firebase} from '#/services/Firebase'
import {useRead} from '#/ui/reading'
import {canManageMembers} from './canManageMembers'

async function isLastAdmin() {
  const members = (await Database.fetchAllUsers()) ?? []
  const admins = members.filter(({privileges}) => privileges?.ManageUsers)
  return admins.length === 1 && admins[0]?.uid === Firebase.getUserID()
}

/**
 * A warning for the only admin who manages members, before they give up that privilege or leave the app. Undefined if
 * there are other such admins, or if `uid` isn't the viewer.
 */
export function useLastAdminWarning(uid?: string) {
  const isLast = useRead(async () => uid === Firebase.getUserID() && canManageMembers() && isLastAdmin(), [uid]).value
  if (!isLast) return undefined
  return `Only you have the superpower "${allAdminPrivileges.ManageUsers.name}". Without you, nobody can manage this app's members or give superpowers. Please give it to somebody else first.`
}
