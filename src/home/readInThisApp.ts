import {getDatabaseAppID, nextAppChange} from '#/core/currentApp'

/**
 * Reads data of the app with this id. `read` always reads from the current app, so it runs only while this app is open.
 * If the user switches to another app before it has finished, its result is ignored, and it runs again when the user
 * returns.
 *
 * The home screen needs this because it stays mounted while another app is open. It may even have to reload then, for
 * example because an upload has ended.
 */
export async function readInThisApp<Value>(appID: string, read: () => Promise<Value>): Promise<Value> {
  for (;;) {
    while (getDatabaseAppID() !== appID) await nextAppChange()
    const appChange = nextAppChange().then(() => null)
    const result = await Promise.race([appChange, read().then(value => ({value}))])
    if (result) return result.value
  }
}
