import type {AccountTypeWithKey} from '#/core/routes'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'

/**
 * The account types that people can join as. Older apps have none, so the keys of their default home screens are used.
 */
export async function fetchOfferedTypes(): Promise<AccountTypeWithKey[]> {
  const types = await Database.fetchAllAccountTypeDetails()
  if (types) return Object.entries(types).map(([key, type]) => ({...type, key}))
  return Object.keys((await Database.getAllDefaultPortals()) ?? {}).map(key => ({key}))
}

export const needsPasscode = ({locked}: AccountTypeWithKey) =>
  Boolean(locked && Rex.getConfig()?.granularSecurityEnabled)
