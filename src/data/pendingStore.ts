import {parseStored} from '#/core/parseStored'
import {generateRandomCode} from '#/core/random'
import {loadTexts, removeText, saveText} from '#/device/textStorage'
import {getUserID} from './signIn'

/**
 * Stores pending items on this device, separately for each user. Each item has its own key, so that browser tabs don't
 * overwrite each other's items. Items for which `isValid` fails are removed: they are too old, or were stored by an
 * earlier version in another format.
 */
export function pendingStore<Item>(kind: string, isValid: (item: Item) => unknown) {
  const keyFor = (name = `${Date.now()}-${generateRandomCode(10)}`) => `${kind}-${getUserID() ?? ''}-${name}`
  const remove = (key: string) => removeText(key).catch(() => {})

  /** The items whose keys begin with `prefix`, sorted by key. Keys with a generated name sort by age. */
  async function loadAll(prefix = keyFor('')) {
    const items: [key: string, item: Item][] = []
    for (const [key, text] of await loadTexts(prefix).catch(() => [])) {
      const item = parseStored(text, isValid)
      if (item) items.push([key, item])
      else void remove(key)
    }
    return items.sort(([one], [other]) => (one < other ? -1 : 1))
  }
  return {
    keyFor,
    save: (key: string, item: Item) => saveText(key, JSON.stringify(item)),
    remove,
    loadAll,
    /** Reads the item from the device each time, since another tab may have changed or removed it. */
    load: async (key: string) => (await loadAll(`${kind}-`)).find(([other]) => other === key)?.[1],
    /** Removes the items of all users. */
    async removeAll() {
      for (const [key] of await loadAll(`${kind}-`)) await remove(key)
    },
  }
}
