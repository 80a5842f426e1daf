import {setDatabaseAppID} from '#/core/currentApp'
import {glob} from '#/core/glob'
import type {AppMetadata} from '#/core/records'
import {getLoginStatus, setConfig} from '#/core/session'
import {fetchGlobalConfig} from './apps'
import {fetchAllUserData} from './members'
import {noteStartReads} from './startReads'

type FirstScreen = 'joinLockedApp' | 'welcome' | 'root'
type App = Pick<AppMetadata, 'locked'>

/** Enters an app and tells which of its screens comes first. */
export async function enterApp(appID: string, {locked}: App): Promise<FirstScreen> {
  setDatabaseAppID(appID)
  const [config, member] = await Promise.all([fetchGlobalConfig(), getLoginStatus() ? fetchAllUserData() : null])
  setConfig(config)
  if (member?.email) return 'root'
  // Only builds of many apps ask for the passcode: a standalone build is itself the key.
  return locked && glob.appIsVantilolike ? 'joinLockedApp' : 'welcome'
}

/** The same for who comes from elsewhere in the program. The next start begins in this app. */
export function determineScreenWhenJoiningAppAsync(appID: string, app: App) {
  noteStartReads()
  return enterApp(appID, app)
}
