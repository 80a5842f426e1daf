import {build} from '#build/build'
import {deleteItem, getItem, setItem} from './secureStore'

/** Storage key with the build's name, so that several builds on one device don't share values. */
export const hashKeyForLocalStorage = (key: string) => `${build.slug}-${key}`

export const localStorageSetItemAsync = (key: string, value: string) => setItem(hashKeyForLocalStorage(key), value)

/**
 * Reads a stored value. Older versions stored values without the build's name. A value that can't be decrypted any more
 * counts as missing.
 */
export async function localStorageGetItemAsync(key: string) {
  try {
    return (await getItem(hashKeyForLocalStorage(key))) || (await getItem(key))
  } catch {
    return null
  }
}

export const localStorageDeleteItemAsync = (key: string) => deleteItem(hashKeyForLocalStorage(key))
