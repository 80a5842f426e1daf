import {type AppStoreInfo, compareVersions} from '#/data/apps'
import {School} from '#/services/School'

/** Where to get a newer version, when the app has outgrown the running one. */
export function requiredUpdate(running: string, {version, appLinks}: AppStoreInfo, older?: string) {
  // Apps keep the required version in an older place until their store record has versions.
  const required = version ? version.required : older
  if (!required || compareVersions(running, required)) return null
  return {storeLink: appLinks ? appLinks.android : School.get('app link android')}
}
