import {getDatabaseAppID, nextAppChange} from '#/core/currentApp'

/**
 * Reads something of this app. A home screen stays below when another app is opened, and what it reads meanwhile may be
 * that one's: then it reads again once the person is back.
 */
export async function readHere<Value>(read: () => Promise<Value>): Promise<Value> {
  const appID = getDatabaseAppID()
  for (;;) {
    const left = nextAppChange().then(() => null)
    const found = await Promise.race([left, read().then(value => ({value}))])
    if (found) return found.value
    while (getDatabaseAppID() !== appID) await nextAppChange()
  }
}
