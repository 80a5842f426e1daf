import {getDatabaseAppID, nextAppChange} from '#/core/currentApp'

/**
 * Guards a read against a race: the home screen stays mounted while another app is open, and `read` always reads the
 * current app. If the app changes in the meantime, the result is dropped, and the read is repeated when the user
 * returns.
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
