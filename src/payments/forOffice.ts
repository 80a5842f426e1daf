import {Refused} from '#/core/outcomes'
import {Database} from '#/services/Database'

export async function mustBeOffice() {
  if (Database.userIsSuperAdmin()) return
  const privileges = await Database.fetchUserPrivileges(false)
  if (!privileges?.Commerce) throw new Refused('Only admins who may manage payments can see this.')
}

/** What is read for the pages of whoever bills. Others would get their own records there, as on their own pages. */
export async function forOffice<Value>(reading: Promise<Value>) {
  const [value] = await Promise.all([reading, mustBeOffice()])
  return value
}
