import {getDatabaseAppID, setDatabaseAppID} from '#/core/currentApp'
import {glob} from '#/core/glob'
import {setLoginStatus, setMetaApp} from '#/core/session'
import {tryAgain} from '#/core/tryAgain'
import {fetchAppMetadata, fetchMetaApp} from '#/data/apps'
import {determineScreenWhenJoiningAppAsync} from '#/data/firstScreen'
import {onAuthStateChanged} from '#/data/signIn'
import {localStorageGetItemAsync} from '#/device/localStorage'
import {build} from '#build/build'

// The services would run half the program before its first frame: start-up calls what it needs directly.

export type FirstScreen = 'vantiloWelcome' | 'joinLockedApp' | 'welcome' | 'root'

/** The app this start opens, or null when there is none to choose. */
async function chooseApp(signedIn: boolean) {
  const metaApp = await tryAgain(() => fetchMetaApp())
  setMetaApp(metaApp)
  if (build.slug === 'davevarazarer' && !metaApp) return null
  if (!glob.appIsVantilolike) return getDatabaseAppID()

  const last = await localStorageGetItemAsync('databaseAppID')
  return (signedIn && last !== 'VANTILO' && last) || metaApp?.primaryApp || null
}

/** Chooses the app and its first screen. */
export async function startUp(): Promise<FirstScreen> {
  const signedIn = await onAuthStateChanged()
  setLoginStatus(signedIn)

  const appID = await chooseApp(signedIn)
  if (!appID || appID === 'VANTILO') return 'vantiloWelcome'
  setDatabaseAppID(appID)

  const metadata = await tryAgain(fetchAppMetadata)
  if (metadata) return determineScreenWhenJoiningAppAsync(appID, metadata)
  setDatabaseAppID('VANTILO')
  return 'vantiloWelcome'
}
