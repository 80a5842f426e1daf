import {threeWayMergeLists} from '#/core/threeWayMerge'
import {asList, retryTransaction} from './records'

/**
 * Stores the tiles of a home screen as the user arranged them. Tiles that others added or removed meanwhile stay so,
 * but nobody is left without any tile. This device shows the new order at once.
 */
export async function arrange(path: string, shown: string[], made: string[]) {
  const next = (stored: string[] | null) => {
    const joined = stored ? threeWayMergeLists(shown, made, asList(stored)) : made
    return joined.length > 0 ? joined : made
  }
  const {snapshot} = await retryTransaction<string[]>(path, next, true)
  return asList<string>(snapshot.val())
}
