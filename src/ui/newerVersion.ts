import {type AppStoreInfo, compareVersions, type Versions} from '#/data/editions'
import {platformOS} from '#/device/platform'
import {Util} from '#/services/Util'
import {build} from '#build/build'

/**
 * Whether the running version is older than the required or recommended one.
 * @param legacyVersion the required or recommended version from an older record. It counts only if the app store info
 * has no versions.
 */
export function isOutdated(level: keyof Versions, running: string, {version}: AppStoreInfo, legacyVersion = '') {
  const neededVersion = (version ? version[level] : legacyVersion) || ''
  // `compareVersions` returns whether the first version is at least as new as the second.
  return neededVersion !== '' && !compareVersions(running, neededVersion)
}

/** Opens the app store of the device. In a browser, reloading the page is enough. */
export function openAppStoreOrReload() {
  if (platformOS === 'web') return Util.reloadApp()
  Util.openURL(build.appStoreLinks[platformOS === 'ios' ? 'ios' : 'android'])
}
