import {localStorageGetItemAsync} from '#/device/localStorage'
import {build} from '#build/build'
import {glob} from './glob'
import {recalled} from './recalled'

let databaseAppID: string = build.databaseAppID

/** The app that every path and request is about. "VANTILO" means that none is chosen. */
export const getDatabaseAppID = () => databaseAppID

export function setDatabaseAppID(appID: string) {
  if (appID === databaseAppID) return
  databaseAppID = appID
  for (const tell of awaiting.splice(0)) tell()
}

const awaiting: (() => void)[] = []

/** Resolves as soon as another app is the current one. */
export const nextAppChange = () => new Promise<void>(tell => awaiting.push(tell))

/** The app that a build of one organisation is made for. People may visit others from there. */
export const isBuildsOwnApp = (appID = databaseAppID) => !glob.appIsVantilolike && appID === build.databaseAppID

/** The apps that were made on this device, the oldest first. */
export async function createdAppIDsAsync(): Promise<string[]> {
  return recalled<string[]>(await localStorageGetItemAsync('createdAppIDs'), Array.isArray) ?? []
}

/** Whether this device made the current app. */
export const appWasBuiltOnThisDeviceAsync = async () => (await createdAppIDsAsync()).includes(databaseAppID)
