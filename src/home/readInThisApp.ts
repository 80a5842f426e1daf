import {getDatabaseAppID, nextAppChange} from '#/core/currentApp'

/**
 * Reads data of the app that is open when this function is called. `read` always reads from the current app, and the
 * home screen stays mounted when the user switches to another app. If that happens before `read` has finished, its
 * result is ignored, and `read` runs again once the user has returned to the first app.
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
