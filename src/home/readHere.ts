import {getDatabaseAppID, nextAppChange} from '#/core/currentApp'

/**
 * Guards a read against a race: the home screen stays mounted while another app is open, and `read` always reads the
 * current app. If the app changes in the meantime, the result is dropped, and the read is repeated when the user
 * returns.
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
