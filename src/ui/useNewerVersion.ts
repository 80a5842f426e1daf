import type {Versions} from '#/data/apps'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {newerVersion} from './newerVersion'
import {useRead} from './reading'

async function checkVersion(wish: keyof Versions) {
  let older: Versions = {}
  const [store] = await Promise.all([
    Database.fetchAppStoreInfo(),
    Database.listenAppVersion((recommended, required) => {
      older = {recommended, required}
    }),
  ])
  return newerVersion(wish, Glob.get('appVersion'), store, older[wish])
}

/** What to do about a program that is older than this app requires, or recommends; nothing for a good one. */
export const useNewerVersion = (wish: keyof Versions) => useRead(() => checkVersion(wish), [wish]).value
