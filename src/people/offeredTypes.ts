import type {PickedAccountType} from '#/core/routes'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'

/** What people may join the app as. Apps from before there were account types have home screens by key alone. */
export async function fetchOfferedTypes(): Promise<PickedAccountType[]> {
  const types = await Database.fetchAllAccountTypeDetails()
  if (types) return Object.entries(types).map(([key, type]) => ({...type, key}))
  return Object.keys((await Database.getAllDefaultPortals()) ?? {}).map(key => ({key}))
}

export const needsPasscode = ({locked}: PickedAccountType) =>
  Boolean(locked && Rex.getConfig()?.granularSecurityEnabled)
