import type {AccountTypeWithKey} from '#/core/routes'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'

/**
 * The account types that people can choose when they join. Older apps have no records of account types, only a list of
 * default screens for each type. For these apps, the result has only the keys of the types.
 */
export async function fetchOfferedTypes(): Promise<AccountTypeWithKey[]> {
  const types = await Database.fetchAllAccountTypeDetails()
  if (types) return Object.entries(types).map(([key, type]) => ({...type, key}))
  return Object.keys((await Database.getAllDefaultPortals()) ?? {}).map(key => ({key}))
}

export const needsPasscode = ({locked}: AccountTypeWithKey) =>
  Boolean(locked && Rex.getConfig()?.granularSecurityEnabled)
