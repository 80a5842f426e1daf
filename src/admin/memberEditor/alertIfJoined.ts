import type {Member} from '#/core/records'
import {Database} from '#/services/Database'
import {Util} from '#/services/Util'

/**
 * Alerts an admin who has revoked an invitation if the invited person had already joined. Revoking doesn't remove them.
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
