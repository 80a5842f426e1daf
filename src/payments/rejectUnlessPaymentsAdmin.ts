import {RefusedError} from '#/core/outcomes'
import {Database} from '#/services/Database'

export async function mustBePaymentsAdmin() {
  if (Database.userIsSuperAdmin()) return
  // `false` returns the privileges as a map instead of a list.
  const privileges = await Database.fetchUserPrivileges(false)
  if (!privileges?.Commerce) throw new RefusedError('Only admins who may manage payments can see this.')
}

/**
 * Loads data for a screen of payments admins. Rejects for other users, since the server would send them only their own
 * records.
 */
export async function rejectUnlessPaymentsAdmin<Value>(request: Promise<Value>) {
  const [value] = await Promise.all([request, mustBePaymentsAdmin()])
  return value
}
