import {getCommunityType} from '#/core/communityTypes'
import type {AppMetadata, Banner, GlobalConfig} from '#/core/records'
import {getConfig, setConfig} from '#/core/session'
import {appIsInMetaApp} from './editions'
import {baseDbMetadataRoute, inApp} from './paths'
import {live, merge, read, storeChanges, updatePaths} from './records'

// The app's own configuration

export const fetchGlobalConfig = () => read<GlobalConfig>(inApp('content/globalConfig'))

/**
 * Stores only what the user changed: `getConfig()` returns the configuration that they saw. Fields that `globalConfig`
 * lacks are deleted.
 */
export const setGlobalConfig = (globalConfig: GlobalConfig) =>
  storeChanges(inApp('content/globalConfig'), getConfig(), globalConfig)

export const updateGlobalConfig = (fields: GlobalConfig) => storeChanges(inApp('content/globalConfig'), {}, fields)

type DefaultPortalsConfig = GlobalConfig['defaultPortalsConfig']

export function setDefaultPortalsConfig(defaultPortalsConfig: DefaultPortalsConfig | null) {
  setConfig({...getConfig(), defaultPortalsConfig: defaultPortalsConfig ?? undefined})
  return updatePaths({[inApp('content/globalConfig/defaultPortalsConfig')]: defaultPortalsConfig ?? null})
}

export const [subscribeToDefaultPortalsConfig, unsubscribeFromDefaultPortalsConfig] = live<DefaultPortalsConfig>(() =>
  inApp('content/globalConfig/defaultPortalsConfig'),
)

// The app's entry in the public directory

export const fetchAppMetadata = () => read<AppMetadata>(baseDbMetadataRoute())

export const setAppMetadata = (fields: {[Key in keyof AppMetadata]?: AppMetadata[Key] | null}) =>
  merge(baseDbMetadataRoute(), fields)

/** Reads the entries of these apps only: the whole directory is half a megabyte for 3,000 apps. */
export async function fetchAppsMetadata(appIDs: string[]) {
  const entries = appIDs.map(async appID => [appID, await read<AppMetadata>(`/appsMetadata/${appID}`)] as const)
  return Object.fromEntries((await Promise.all(entries)).flatMap(([appID, app]) => (app ? [[appID, app]] : [])))
}

export const vantiloFetchAllAppsMetadata = () => read<Record<string, AppMetadata>>('/appsMetadata')

/** Schools of the Lindenleaf edition have a community type of their own. */
export async function fetchAppCommunityType() {
  const [metadata, isMontessori] = await Promise.all([fetchAppMetadata(), appIsInMetaApp('lindenleaf')])
  const type = metadata?.communityType
  return getCommunityType(type === 'school' && isMontessori ? 'montessoriSchool' : type)
}

// The banner on the home screen

export async function getHomescreenBanner(show: (banner: Banner | null) => void = () => {}) {
  const banner = await read<Banner>(inApp('content/bannerMessage'))
  show(banner)
  return banner
}

/** Stores only the differences to `base`, the banner that the user saw. Omitted fields stay as they are. */
export const setHomescreenBanner = (fields: {[Key in keyof Banner]?: Banner[Key] | null}, base: Banner = {}) =>
  storeChanges(inApp('content/bannerMessage'), base, {...base, ...fields})

/**
 * Returns a function that stores the URL of the banner's document in the app that is open now. The document may still
 * be uploading when the user opens another app.
 */
export function bannerURLSetter() {
  const buttonPath = inApp('content/bannerMessage/buttonItem')
  return (url: string) => merge(buttonPath, {url})
}

// Passcodes, as admins edit them. The server checks them when somebody joins.

type SecurityInfo = {lockedPasscode?: string; accountTypes?: Record<string, {lockedPasscode?: string}>}

export const fetchSecurityInfo = () => read<SecurityInfo>(inApp('security'))

export const fetchAccountTypesSecurityInfo = () => read<SecurityInfo['accountTypes']>(inApp('security/accountTypes'))

export const [subscribeToAccountTypesSecurityInfo] = live<SecurityInfo['accountTypes']>(() =>
  inApp('security/accountTypes'),
)

export const setSecurityInfo = (fields: SecurityInfo) =>
  updatePaths(Object.fromEntries(Object.entries(fields).map(([key, value]) => [inApp(`security/${key}`), value])))
