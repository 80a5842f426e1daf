import type {Member} from '#/core/records'
import {Database} from '#/services/Database'
import {Util} from '#/services/Util'

/**
 * Called after an admin has revoked an invitation. Alerts the admin if the invited person has already joined, since
 * revoking doesn't remove members.
 */
export async function alertIfJoined({firstName, email}: Member) {
  if (!email) return
  // These arguments include the platform's staff, who can be invited, too.
  const members = await Database.fetchAllUsers(true, true).catch(() => null)
  if (!members?.some(member => member.email?.toLowerCase() === email.toLowerCase())) return
  Util.alert(
    `${firstName || email} has joined already`,
    'They used the invitation before you revoked it, and stay a member. To remove them, open "All members" again.',
  )
}
