import {localStorageGetItemAsync, localStorageSetItemAsync} from '#/device/localStorage'
import {getUserID} from './signIn'

const lastOf = (uid: string) => `databaseAppID-${uid}`

/** The next start opens this app again, for the same person. */
export async function rememberApp(appID: string) {
  const uid = getUserID() ?? ''
  await Promise.all([
    localStorageSetItemAsync('databaseAppID', appID),
    localStorageSetItemAsync('databaseAppIDOf', uid),
    localStorageSetItemAsync(lastOf(uid), appID),
  ])
}

/** The app that the signed-in person had open last on this device. */
export async function fetchLastApp() {
  const [uid = '', lastUser] = [getUserID(), await localStorageGetItemAsync('databaseAppIDOf')]
  // What a visitor had open is there for whoever signs in.
  return localStorageGetItemAsync(!lastUser || lastUser === uid ? 'databaseAppID' : lastOf(uid))
}
