import {build} from '#build/build'
import {deleteItem, getItem, setItem} from './secureStore'

/** Builds side by side on one phone keep their values apart. */
export const hashKeyForLocalStorage = (key: string) => `${build.slug}-${key}`

export const localStorageSetItemAsync = (key: string, value: string) => setItem(hashKeyForLocalStorage(key), value)

/** Values of older builds stand under the bare key. */
export async function localStorageGetItemAsync(key: string) {
  return (await getItem(hashKeyForLocalStorage(key))) || (await getItem(key))
}

export const localStorageDeleteItemAsync = (key: string) => deleteItem(hashKeyForLocalStorage(key))
