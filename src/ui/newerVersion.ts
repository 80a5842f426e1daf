import {type AppStoreInfo, compareVersions, type Versions} from '#/data/editions'
import {platformOS} from '#/device/platform'
import {Util} from '#/services/Util'
import {build} from '#build/build'

/** Whether the running version is older than the app wants. */
export function isOutdated(wish: keyof Versions, running: string, {version}: AppStoreInfo, older = '') {
  // Apps whose store record has no versions yet keep the wanted one in `older`.
  const wanted = (version ? version[wish] : older) || ''
  return wanted !== '' && !compareVersions(running, wanted)
}

/** The phone's own store has the newer version of this build. A browser gets it with the page. */
export function getNewerVersion() {
  if (platformOS === 'web') return Util.reloadApp()
  Util.openURL(build.appStoreLinks[platformOS === 'ios' ? 'ios' : 'android'])
}
