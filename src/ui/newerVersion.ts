import {type AppStoreInfo, compareVersions, type Versions} from '#/data/apps'
import {School} from '#/services/School'

/** Where to get a newer version, when the running one is older than the app wants; null for a good one. */
export function newerVersion(wish: keyof Versions, running: string, {version, appLinks}: AppStoreInfo, older = '') {
  // Apps keep their wishes in an older place until their store record has versions.
  const wanted = version ? version[wish] : older
  if (!wanted || compareVersions(running, wanted)) return null
  return {storeLink: appLinks ? appLinks.android : School.get('app link android')}
}
