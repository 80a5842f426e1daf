import {getDatabaseAppID, nextAppChange} from '#/core/currentApp'

/**
 * Reads from the app that is open now, even if the user opens another app in the meantime: the home screen stays
 * mounted then, and `read` always reads from the current app. So its result is dropped, and the read is repeated once
 * the user has returned.
 */
export async function readInThisApp<Value>(read: () => Promise<Value>): Promise<Value> {
  const appID = getDatabaseAppID()
  for (;;) {
    const appChange = nextAppChange().then(() => null)
    const result = await Promise.race([appChange, read().then(value => ({value}))])
    if (result) return result.value
    while (getDatabaseAppID() !== appID) await nextAppChange()
  }
}
