import {Refused} from '#/core/outcomes'
import {Database} from '#/services/Database'

export async function mustBeOffice() {
  if (Database.userIsSuperAdmin()) return
  const privileges = await Database.fetchUserPrivileges(false)
  if (!privileges?.Commerce) throw new Refused('Only admins who may manage payments can see this.')
}

/**
 * Waits for data of a screen that is only for payments admins, and rejects for anybody else: the server would send them
 * their own records, as on the screens for payers.
 */
export async function forOffice<Value>(reading: Promise<Value>) {
  const [value] = await Promise.all([reading, mustBeOffice()])
  return value
}
