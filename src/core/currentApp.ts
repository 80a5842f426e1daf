import {localStorageGetItemAsync} from '#/device/localStorage'
import {build} from '#build/build'

let databaseAppID: string = build.databaseAppID

/** The app that every path and request is about. "VANTILO" means that none is chosen. */
export const getDatabaseAppID = () => databaseAppID

export function setDatabaseAppID(appID: string) {
  databaseAppID = appID
}

/** Whether this device made the current app. */
export async function appWasBuiltOnThisDeviceAsync() {
  try {
    const appIDs: unknown = JSON.parse((await localStorageGetItemAsync('createdAppIDs')) || '[]')
    return Array.isArray(appIDs) && appIDs.includes(databaseAppID)
  } catch {
    return false
  }
}
