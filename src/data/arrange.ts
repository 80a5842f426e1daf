import {joinLists} from '#/core/changes'
import {asList, changeSurely} from './records'

/**
 * Stores the names of a home screen's tiles as somebody arranged those that they saw. What others put there or took away
 * meanwhile stays so, but nobody is left without any tile. The new order shows on this phone at once.
 */
export async function arrange(path: string, shown: string[], made: string[]) {
  const next = (stored: string[] | null) => {
    const joined = stored ? joinLists(shown, made, asList(stored)) : made
    return joined.length > 0 ? joined : made
  }
  const {snapshot} = await changeSurely<string[]>(path, next, true)
  return asList<string>(snapshot.val())
}
