import type {Versions} from '#/data/editions'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {isOutdated} from './newerVersion'
import {useRead} from './reading'

async function checkVersion(level: keyof Versions) {
  let legacyVersions: Versions = {}
  const [store] = await Promise.all([
    Database.fetchAppStoreInfo(),
    // Despite its name, this function doesn't listen. It reads the versions from an older record.
    Database.listenAppVersion((recommended, required) => {
      legacyVersions = {recommended, required}
    }),
  ])
  return isOutdated(level, Glob.get('appVersion'), store, legacyVersions[level])
}

/** Whether the running version is older than this app requires or recommends. */
export const useIsOutdated = (level: keyof Versions) => useRead(() => checkVersion(level), [level]).value === true
