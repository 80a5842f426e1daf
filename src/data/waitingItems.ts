import {generateRandomCode} from '#/core/chance'
import {recalled} from '#/core/recalled'
import {dropText, keepText, keptTexts} from '#/device/keptTexts'
import {getUserID} from './signIn'

/**
 * Stores pending items on this device, separately for each user. Each item has its own key, so that browser tabs don't
 * overwrite each other's. Items for which `isOfUse` fails are removed: they are too old, or were stored by an earlier
 * version in another format.
 */
export function waitingItems<Item>(kind: string, isOfUse: (item: Item) => unknown) {
  const placeFor = (name = `${Date.now()}-${generateRandomCode(10)}`) => `${kind}-${getUserID() ?? ''}-${name}`
  const drop = (place: string) => dropText(place).catch(() => {})

  /** The items whose keys begin with `start`, sorted by key. Keys without a given name sort by age. */
  async function find(start = placeFor('')) {
    const found: [place: string, item: Item][] = []
    for (const [place, text] of await keptTexts(start).catch(() => [])) {
      const item = recalled(text, isOfUse)
      if (item) found.push([place, item])
      else void drop(place)
    }
    return found.sort(([one], [other]) => (one < other ? -1 : 1))
  }
  return {
    placeFor,
    keep: (place: string, item: Item) => keepText(place, JSON.stringify(item)),
    drop,
    find,
    /** Read from the device each time: another tab may have changed or removed the item. */
    findAt: async (place: string) => (await find(`${kind}-`)).find(([other]) => other === place)?.[1],
    /** Removes the items of all users. */
    async dropAll() {
      for (const [place] of await find(`${kind}-`)) await drop(place)
    },
  }
}
