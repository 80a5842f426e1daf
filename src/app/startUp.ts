import {tryAgain} from '#/core/tryAgain'
import {Database} from '#/services/Database'
import {Firebase} from '#/services/Firebase'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {School} from '#/services/School'
import {Util} from '#/services/Util'
import {build} from '#build/build'

export type FirstScreen = 'vantiloWelcome' | 'joinLockedApp' | 'welcome' | 'root'

/** The app this start opens, or null when there is none to choose. */
async function chooseApp(signedIn: boolean) {
  const metaApp = await tryAgain(() => Database.fetchMetaApp())
  Rex.setMetaApp(metaApp)
  if (build.slug === 'davevarazarer' && !metaApp) return null
  if (!Glob.get('appIsVantilolike')) return School.getDatabaseAppID()

  const last = await Util.localStorageGetItemAsync('databaseAppID')
  return (signedIn && last !== 'VANTILO' && last) || metaApp?.primaryApp || null
}

/** Chooses the app and its first screen. */
export async function startUp(): Promise<FirstScreen> {
  const signedIn = await Firebase.onAuthStateChanged()
  Rex.setLoginStatus(signedIn)

  const appID = await chooseApp(signedIn)
  if (!appID || appID === 'VANTILO') return 'vantiloWelcome'
  School.setDatabaseAppID(appID)

  const metadata = await tryAgain(Database.fetchAppMetadata)
  if (metadata) return Util.determineScreenWhenJoiningAppAsync(appID, metadata)
  School.setDatabaseAppID('VANTILO')
  return 'vantiloWelcome'
}
