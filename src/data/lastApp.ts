import {localStorageGetItemAsync, localStorageSetItemAsync} from '#/device/localStorage'
import {getUserID} from './signIn'

/** Storage key of the app that this user opened last. */
const storageKeyOf = (uid: string) => `databaseAppID-${uid}`

/** Makes the next start open this app again for the same user. */
export async function saveLastApp(appID: string) {
  const uid = getUserID() ?? ''
  await Promise.all([
    // The app that was opened last by anybody on this device, and the id of that user. Visitors have an empty id.
    localStorageSetItemAsync('databaseAppID', appID),
    localStorageSetItemAsync('databaseAppIDOf', uid),
    localStorageSetItemAsync(storageKeyOf(uid), appID),
  ])
}

/** The app that the signed-in user opened last on this device. */
export async function fetchLastApp() {
  const [uid = '', lastUser] = [getUserID(), await localStorageGetItemAsync('databaseAppIDOf')]
  // An app that a visitor opened also counts for the user who signs in next.
  return localStorageGetItemAsync(!lastUser || lastUser === uid ? 'databaseAppID' : storageKeyOf(uid))
}
