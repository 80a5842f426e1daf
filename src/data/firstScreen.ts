import {isBuildsOwnApp, setDatabaseAppID} from '#/core/currentApp'
import {hasJoined} from '#/core/hasJoined'
import {beginTrace} from '#/core/readTrace'
import type {AppMetadata, GlobalConfig} from '#/core/records'
import {getLoginStatus, setConfig} from '#/core/session'
import {read, readWithout} from './records'
import {getUserID} from './signIn'
import {userIsSuperAdmin} from './staff'

type FirstScreen = 'joinLockedApp' | 'welcome' | 'root'
type App = Pick<AppMetadata, 'locked'>

async function look(appID: string, {locked}: App) {
  const [config, member] = await Promise.all([
    read<GlobalConfig>(`/apps/${appID}/content/globalConfig`),
    getLoginStatus() ? readWithout(`/apps/${appID}/users/${getUserID()}`, 'notifications') : null,
  ])
  // No passcode is needed in an app's own build, nor by the platform's staff, who answer questions in any app: the
  // access rules let them in everywhere.
  const isClosed = locked && !isBuildsOwnApp(appID) && !userIsSuperAdmin()
  const outside = isClosed ? 'joinLockedApp' : 'welcome'
  const screen: FirstScreen = hasJoined(member) ? 'root' : outside
  return {config, screen}
}

function enter(appID: string, {config, screen}: Awaited<ReturnType<typeof look>>) {
  setDatabaseAppID(appID)
  setConfig(config)
  return screen
}

/** Enters an app and returns its first screen. */
export const enterApp = async (appID: string, app: App) => enter(appID, await look(appID, app))

/**
 * The same from elsewhere in the program: the user stays on the current screen until the app can be opened. Returns
 * null if `isWanted` is false by then. The next start opens this app.
 */
export async function determineScreenWhenJoiningAppAsync(appID: string, app: App, isWanted = () => true) {
  beginTrace('start')
  const found = await look(appID, app)
  return isWanted() ? enter(appID, found) : null
}
