import {forgetClosedScreens} from '#/device/closedScreens'
import {localStorageGetItemAsync} from '#/device/localStorage'
import {build} from '#build/build'
import {glob} from './glob'
import {parseStored} from './parseStored'

let databaseAppID: string = build.databaseAppID

/** The current app: database paths and API requests refer to it. "VANTILO" means that no app is selected. */
export const getDatabaseAppID = () => databaseAppID

export function setDatabaseAppID(appID: string) {
  if (appID === databaseAppID) return
  databaseAppID = appID
  // They belong to the previous app.
  forgetClosedScreens()
  for (const resolve of appChangeListeners.splice(0)) resolve()
}

const appChangeListeners: (() => void)[] = []

/** Resolves when the current app changes. */
export const nextAppChange = () => new Promise<void>(resolve => appChangeListeners.push(resolve))

/**
 * Whether this build was made for a single organisation, and the app is that organisation's. Users of such a build can
 * open other apps, too. Builds for many apps are `appIsVantilolike`.
 */
export const isAppInOwnBuild = (appID = databaseAppID) => !glob.appIsVantilolike && appID === build.databaseAppID

/** The apps that were created on this device, oldest first. */
export async function appIDsCreatedOnDevice(): Promise<string[]> {
  return parseStored<string[]>(await localStorageGetItemAsync('createdAppIDs'), Array.isArray) ?? []
}

export const appWasBuiltOnThisDeviceAsync = async () => (await appIDsCreatedOnDevice()).includes(databaseAppID)
