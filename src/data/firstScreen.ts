import {setDatabaseAppID} from '#/core/currentApp'
import {glob} from '#/core/glob'
import type {AppMetadata} from '#/core/records'
import {getLoginStatus, setConfig} from '#/core/session'
import {tryAgain} from '#/core/tryAgain'
import {fetchGlobalConfig} from './apps'
import {fetchAllUserData} from './members'

type FirstScreen = 'joinLockedApp' | 'welcome' | 'root'

/** Enters an app and tells which of its screens comes first. */
export async function determineScreenWhenJoiningAppAsync(
  appID: string,
  metadata: Pick<AppMetadata, 'locked'>,
): Promise<FirstScreen> {
  setDatabaseAppID(appID)
  setConfig(await tryAgain(fetchGlobalConfig))
  const isMember = getLoginStatus() && Boolean((await tryAgain(() => fetchAllUserData()))?.email)
  if (isMember) return 'root'
  // Only builds of many apps ask for the passcode: a standalone build is itself the key.
  return metadata.locked && glob.appIsVantilolike ? 'joinLockedApp' : 'welcome'
}
