import type {Versions} from '#/data/editions'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {isOutdated} from './newerVersion'
import {useRead} from './reading'

async function checkVersion(wish: keyof Versions) {
  let older: Versions = {}
  const [store] = await Promise.all([
    Database.fetchAppStoreInfo(),
    Database.listenAppVersion((recommended, required) => {
      older = {recommended, required}
    }),
  ])
  return isOutdated(wish, Glob.get('appVersion'), store, older[wish])
}

/** Whether the running version is older than this app requires or recommends. */
export const useIsOutdated = (wish: keyof Versions) => useRead(() => checkVersion(wish), [wish]).value === true
