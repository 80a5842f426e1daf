import {getDatabaseAppID, setDatabaseAppID} from '#/core/currentApp'
import {glob} from '#/core/glob'
import {beginTracingReads} from '#/core/readTrace'
import {retryWithAlert} from '#/core/retryWithAlert'
import {getLoginStatus, setLoginStatus, setMetaApp} from '#/core/session'
import {fetchAppMetadata} from '#/data/apps'
import {openConnection} from '#/data/backend'
import {retryUnregisterPushToken} from '#/data/devices'
import {fetchMetaApp} from '#/data/editions'
import {enterApp} from '#/data/firstScreen'
import {fetchLastApp} from '#/data/lastApp'
import {prefetchTracedPaths} from '#/data/prefetchTracedPaths'
import {onAuthStateChanged, onSignedOut, refreshIDToken} from '#/data/signIn'
import {linkedAppID} from '#/device/pageURL'
import {reloadAsync} from '#/device/updates'
import {build} from '#build/build'

// This file uses `data` and `core` directly. The services import half of the program's code, which would delay the
// first screen.

export type FirstScreen = 'vantiloWelcome' | 'joinLockedApp' | 'welcome' | 'root'

/**
 * The edition of the campus whose app the page's URL names. Visitors who open such a link needn't choose their campus
 * first. Always undefined outside the build for campuses (`davevarazarer`).
 */
const linkedCampus =
  build.slug === 'davevarazarer' && linkedAppID && Object.hasOwn(build.davevarAzarerApps, linkedAppID)
    ? build.davevarAzarerApps[linkedAppID]
    : undefined

/**
 * Returns the app to open, or null if there is none:
 * - in a standalone build, its own app;
 * - the app that a link names, or else the member's last used one (both are passed as `preferredAppID`);
 * - otherwise the main app of the edition.
 */
async function selectApp(preferredAppID: string | null) {
  const metaApp = await fetchMetaApp(linkedCampus)
  setMetaApp(metaApp)
  // In the build for campuses, users first choose their campus.
  if (build.slug === 'davevarazarer' && !metaApp) return null
  // Builds for many apps are `appIsVantilolike`, standalone builds aren't.
  if (!glob.appIsVantilolike) return getDatabaseAppID()
  // While no app is open, the app id is 'VANTILO'.
  return (preferredAppID !== 'VANTILO' && preferredAppID) || metaApp?.primaryApp || null
}

async function selectScreen(preferredAppID: string | null): Promise<FirstScreen> {
  const appID = await selectApp(preferredAppID)
  if (!appID || appID === 'VANTILO') return 'vantiloWelcome'
  setDatabaseAppID(appID)

  const metadata = await fetchAppMetadata()
  if (metadata) return enterApp(appID, metadata)
  setDatabaseAppID('VANTILO')
  return 'vantiloWelcome'
}

/** Restarts the program if the session was ended elsewhere, since the open screens still belong to the former user. */
const restart = () => {
  if (!getLoginStatus()) return
  setLoginStatus(false)
  reloadAsync().catch(() => {})
}

export function restartOnSignOut() {
  onSignedOut(restart)
  // If the server hasn't received the last sign-out, it still sends that user's notifications to this phone.
  retryUnregisterPushToken().catch(() => {})
}

/** Selects the app and its first screen. */
export async function startUp(): Promise<FirstScreen> {
  await openConnection()
  restartOnSignOut()
  const isSignedIn = await onAuthStateChanged()
  setLoginStatus(isSignedIn)
  let preferredAppID = linkedAppID
  if (isSignedIn) {
    // Signs the user out if the session was ended elsewhere.
    refreshIDToken().catch(() => {})
    // Records which data this start reads, so that the next one can prefetch it.
    beginTracingReads('start')
    preferredAppID ??= await fetchLastApp()
    await prefetchTracedPaths('start', preferredAppID || undefined).catch(() => {})
  }

  const select = () => selectScreen(preferredAppID)
  try {
    // The first attempt may be refused because the token was just being refreshed.
    return await retryWithAlert(() => select().catch(select))
  } catch {
    // The access rules no longer let the user read this app.
    setDatabaseAppID('VANTILO')
    return 'vantiloWelcome'
  }
}
