import {threeWayMergeLists} from '#/core/threeWayMerge'
import {asList, transactionAcrossReconnects} from './records'

/**
 * Stores the tiles of a home screen as the user arranged them. `base` is the list that the user saw, `mine` the one
 * that they made of it. Tiles that others added or removed meanwhile stay added or removed. If that leaves no tile,
 * `mine` is stored, so that the home screen isn't empty. This device shows the new order at once.
 */
export async function storeArrangement(path: string, base: string[], mine: string[]) {
  const merge = (stored: string[] | null) => {
    const merged = stored ? threeWayMergeLists(base, mine, asList(stored)) : mine
    return merged.length > 0 ? merged : mine
  }
  const {snapshot} = await transactionAcrossReconnects<string[]>(path, merge, true)
  return asList<string>(snapshot.val())
}
