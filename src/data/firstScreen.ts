import {isAppInOwnBuild, setDatabaseAppID} from '#/core/currentApp'
import {hasJoined} from '#/core/hasJoined'
import {beginTracingReads} from '#/core/readTrace'
import type {AppMetadata, GlobalConfig} from '#/core/records'
import {getLoginStatus, setConfig} from '#/core/session'
import {read, readWithout} from './records'
import {getUserID} from './signIn'
import {userIsSuperAdmin} from './staff'

type FirstScreen = 'joinLockedApp' | 'welcome' | 'root'
type App = Pick<AppMetadata, 'locked'>

async function loadApp(appID: string, {locked}: App) {
  const [config, member] = await Promise.all([
    read<GlobalConfig>(`/apps/${appID}/content/globalConfig`),
    getLoginStatus() ? readWithout(`/apps/${appID}/users/${getUserID()}`, 'notifications') : null,
  ])
  // The access rules let these users into a private app without a passcode: users of the app's own build, and the
  // platform's staff, who answer questions in any app.
  const isClosed = locked && !isAppInOwnBuild(appID) && !userIsSuperAdmin()
  const entranceScreen = isClosed ? 'joinLockedApp' : 'welcome'
  const screen: FirstScreen = hasJoined(member) ? 'root' : entranceScreen
  return {config, screen}
}

function enter(appID: string, {config, screen}: Awaited<ReturnType<typeof loadApp>>) {
  setDatabaseAppID(appID)
  setConfig(config)
  return screen
}

/** Enters an app and returns its first screen. */
export const enterApp = async (appID: string, app: App) => enter(appID, await loadApp(appID, app))

/**
 * Enters an app from within the program: the current screen stays until the app has loaded. Returns null, and doesn't
 * enter the app, if `isWanted` returns false by then.
 */
export async function enterAppIfStillWanted(appID: string, app: App, isWanted = () => true) {
  // Records what the home screen reads. The program opens this app at its next start, too, and prefetches the same.
  beginTracingReads('start')
  const loadedApp = await loadApp(appID, app)
  return isWanted() ? enter(appID, loadedApp) : null
}
