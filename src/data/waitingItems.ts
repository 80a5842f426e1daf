import {generateRandomCode} from '#/core/chance'
import {recalled} from '#/core/recalled'
import {dropText, keepText, keptTexts} from '#/device/keptTexts'
import {getUserID} from './signIn'

/**
 * What waits on this device, for whoever it belongs to: nobody else on it finds it. Each item has a place of its own, so
 * that windows side by side lose nothing of each other. One that isn't whole is dropped.
 */
export function waitingItems<Item>(kind: string, isWhole: (item: Item) => unknown) {
  const placeFor = (name = `${Date.now()}-${generateRandomCode(10)}`) => `${kind}-${getUserID() ?? ''}-${name}`
  const drop = (place: string) => dropText(place).catch(() => {})
  return {
    placeFor,
    keep: (place: string, item: Item) => keepText(place, JSON.stringify(item)),
    drop,
    /** Those whose places begin like this, in the order of their names: those without one by their age. */
    async find(start = placeFor('')) {
      const found: [place: string, item: Item][] = []
      for (const [place, text] of await keptTexts(start).catch(() => [])) {
        const item = recalled(text, isWhole)
        if (item) found.push([place, item])
        else void drop(place)
      }
      return found.sort(([one], [other]) => (one < other ? -1 : 1))
    },
  }
}
