import {generateRandomCode} from '#/core/chance'
import {recalled} from '#/core/recalled'
import {dropText, keepText, keptTexts} from '#/device/keptTexts'
import {getUserID} from './signIn'

/**
 * What waits on this device, for whoever it belongs to: nobody else on it finds it. Each item has a place of its own, so
 * that windows side by side lose nothing of each other. What isn't of use any more is dropped: it may be too old, or of an
 * earlier version that kept it in another form.
 */
export function waitingItems<Item>(kind: string, isOfUse: (item: Item) => unknown) {
  const placeFor = (name = `${Date.now()}-${generateRandomCode(10)}`) => `${kind}-${getUserID() ?? ''}-${name}`
  const drop = (place: string) => dropText(place).catch(() => {})

  /** Those whose places begin like this, in the order of their names: those without one by their age. */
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
    /** Looked up anew each time: another window may have changed or dropped it. */
    findAt: async (place: string) => (await find(`${kind}-`)).find(([other]) => other === place)?.[1],
    /** Also what belongs to others. */
    async dropAll() {
      for (const [place] of await find(`${kind}-`)) await drop(place)
    },
  }
}
