import {generateRandomCode} from '#/core/chance'
import {dropText, keepText, keptTexts} from '#/device/keptTexts'
import {getUserID} from './signIn'

/**
 * What waits on this device, for whoever it belongs to: nobody else on it finds it. Each item has a place of its own, so
 * that windows side by side lose nothing of each other.
 */
export function waitingItems<Item>(kind: string) {
  const start = () => `${kind}-${getUserID() ?? ''}-`
  return {
    placeFor: (name = `${Date.now()}-${generateRandomCode(10)}`) => start() + name,
    keep: (place: string, item: Item) => keepText(place, JSON.stringify(item)),
    drop: (place: string) => dropText(place).catch(() => {}),
    /** In the order of their names: those without one by their age. */
    async find(): Promise<[place: string, item: Item][]> {
      const texts = await keptTexts(start()).catch(() => [])
      return texts.sort(([one], [other]) => (one < other ? -1 : 1)).map(([place, text]) => [place, JSON.parse(text)])
    },
  }
}
