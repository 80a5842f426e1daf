import {build} from '#build/build'
import {deleteItem, getItem, setItem} from './secureStore'

/** Builds side by side on one phone keep their values apart. */
export const hashKeyForLocalStorage = (key: string) => `${build.slug}-${key}`

export const localStorageSetItemAsync = (key: string, value: string) => setItem(hashKeyForLocalStorage(key), value)

/** Values of older builds stand under the bare key. One that the device can't decipher any more counts as missing. */
export async function localStorageGetItemAsync(key: string) {
  try {
    return (await getItem(hashKeyForLocalStorage(key))) || (await getItem(key))
  } catch {
    return null
  }
}

export const localStorageDeleteItemAsync = (key: string) => deleteItem(hashKeyForLocalStorage(key))
