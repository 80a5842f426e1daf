import {getDatabaseAppID, setDatabaseAppID} from '#/core/currentApp'
import {glob} from '#/core/glob'
import {beginNotingReads} from '#/core/notedReads'
import {getLoginStatus, setLoginStatus, setMetaApp} from '#/core/session'
import {tryAgain} from '#/core/tryAgain'
import {fetchAppMetadata} from '#/data/apps'
import {openConnection} from '#/data/backend'
import {tellOfLeftPhone} from '#/data/devices'
import {fetchMetaApp} from '#/data/editions'
import {enterApp} from '#/data/firstScreen'
import {fetchLastApp} from '#/data/lastApp'
import {repeatReads} from '#/data/readingAhead'
import {fetchToken, onAuthStateChanged, onSignedOut} from '#/data/signIn'
import {askedApp} from '#/device/pageAddress'
import {reloadAsync} from '#/device/updates'
import {build} from '#build/build'

// The services import half the program: start-up calls what it needs from `data` and `core` directly.

export type FirstScreen = 'vantiloWelcome' | 'joinLockedApp' | 'welcome' | 'root'

/** The edition of the campus that a link leads to: visitors of the campus build have none yet. */
const askedCampus =
  build.slug === 'davevarazarer' && askedApp && Object.hasOwn(build.davevarAzarerApps, askedApp)
    ? build.davevarAzarerApps[askedApp]
    : undefined

/**
 * The app this start opens, or null when there is none to choose. Members come back to their last one, and whoever
 * follows a link to the one it names.
 */
async function chooseApp(last: string | null) {
  const metaApp = await fetchMetaApp(askedCampus)
  setMetaApp(metaApp)
  if (build.slug === 'davevarazarer' && !metaApp) return null
  if (!glob.appIsVantilolike) return getDatabaseAppID()
  return (last !== 'VANTILO' && last) || metaApp?.primaryApp || null
}

async function chooseScreen(last: string | null): Promise<FirstScreen> {
  const appID = await chooseApp(last)
  if (!appID || appID === 'VANTILO') return 'vantiloWelcome'
  setDatabaseAppID(appID)

  const metadata = await fetchAppMetadata()
  if (metadata) return enterApp(appID, metadata)
  setDatabaseAppID('VANTILO')
  return 'vantiloWelcome'
}

/** When the sign-in is ended elsewhere, the open screens are those of nobody: starts again. */
const startOver = () => {
  if (!getLoginStatus()) return
  setLoginStatus(false)
  reloadAsync().catch(() => {})
}

export function watchSignIn() {
  onSignedOut(startOver)
  tellOfLeftPhone().catch(() => {})
}

/** Chooses the app and its first screen. */
export async function startUp(): Promise<FirstScreen> {
  await openConnection()
  watchSignIn()
  const signedIn = await onAuthStateChanged()
  setLoginStatus(signedIn)
  let last = askedApp
  if (signedIn) {
    fetchToken().catch(() => {})
    beginNotingReads('start')
    last ??= await fetchLastApp()
    await repeatReads('start', last || undefined).catch(() => {})
  }

  const choose = () => chooseScreen(last)
  try {
    // A first refusal may come from a sign-in that was just being renewed.
    return await tryAgain(() => choose().catch(choose))
  } catch {
    setDatabaseAppID('VANTILO')
    return 'vantiloWelcome'
  }
}
