import {getCommunityType} from '#/core/communityTypes'
import {createdAppIDsAsync, getDatabaseAppID, isBuildsOwnApp} from '#/core/currentApp'
import type {ReplyOf, RequestTo} from '#/core/endpoints'
import {glob} from '#/core/glob'
import type {AppMetadata, Banner, GlobalConfig, MetaApp} from '#/core/records'
import {getConfig, getLoginStatus, setConfig} from '#/core/session'
import {webURL} from '#/core/webURL'
import {localStorageGetItemAsync, localStorageSetItemAsync} from '#/device/localStorage'
import {pageAddress} from '#/device/pageAddress'
import {build} from '#build/build'
import {
  apiAct,
  apiActUnauthenticated,
  apiGet,
  apiGetText,
  apiPostForAppUnauthenticated,
  apiPostUnauthenticated,
  eitherPress,
  type Reply,
} from './cloud'
import {baseDbMetadataRoute, inApp} from './paths'
import {live, merge, read, remove, replace, storeChanges, together} from './records'
import {getUserID} from './signIn'

// The app's own configuration

export const fetchGlobalConfig = () => read<GlobalConfig>(inApp('content/globalConfig'))

/** Stores only the differences to the configuration that the app was opened with, removed fields included. */
export const setGlobalConfig = (globalConfig: GlobalConfig) =>
  storeChanges(inApp('content/globalConfig'), getConfig(), globalConfig)

export const updateGlobalConfig = (fields: GlobalConfig) => storeChanges(inApp('content/globalConfig'), {}, fields)

type DefaultPortalsConfig = GlobalConfig['defaultPortalsConfig']

export function setDefaultPortalsConfig(defaultPortalsConfig: DefaultPortalsConfig | null) {
  setConfig({...getConfig(), defaultPortalsConfig: defaultPortalsConfig ?? undefined})
  return together({[inApp('content/globalConfig/defaultPortalsConfig')]: defaultPortalsConfig ?? null})
}

export const [subscribeToDefaultPortalsConfig, unsubscribeFromDefaultPortalsConfig] = live<DefaultPortalsConfig>(() =>
  inApp('content/globalConfig/defaultPortalsConfig'),
)

// Its entry in the public directory

export const fetchAppMetadata = () => read<AppMetadata>(baseDbMetadataRoute())

export const setAppMetadata = (fields: {[Key in keyof AppMetadata]?: AppMetadata[Key] | null}) =>
  merge(baseDbMetadataRoute(), fields)

const makerSecretOf = (appID: string) => `makerSecret-${appID}`

/** Proves that the app was made on this device, and so belongs to this person. Gives whether it was. */
async function showMakerSecret(appID = getDatabaseAppID()) {
  const secret = await localStorageGetItemAsync(makerSecretOf(appID))
  if (secret) await replace(`/appMakers/${appID}/shown/${getUserID()}`, secret)
  return Boolean(secret)
}

/**
 * Whether who signs up is the app's owner: its maker, the first to come to an unclaimed one, or its creator coming back.
 * Sign-up asks this before it writes an owner's privileges, since the access rules take them only afterwards.
 */
export async function mayOwnApp() {
  const appID = getDatabaseAppID()
  const [entry, isUnclaimed] = await Promise.all([
    fetchAppMetadata(),
    read<boolean>(inApp('content/globalConfig/appIsUnclaimed')),
  ])
  const creator = entry?.creator
  if (!creator) return isUnclaimed || showMakerSecret(appID)
  return creator === getUserID() || Boolean(isUnclaimed && build.superAdminUserIDs.includes(creator))
}

export async function setSelfAsAppCreator() {
  const uid = getUserID()
  const appID = getDatabaseAppID()
  const entry = baseDbMetadataRoute()
  const followed = inApp('content/globalConfig/defaultPortalsConfig')
  const defaultPortalsConfig = {trackOneHomeScreenForAllDefaults: true, userToTrack: uid}
  await showMakerSecret()
  // The right to track a home screen comes with being the creator.
  await merge(entry, {creator: uid})
  await together({[followed]: defaultPortalsConfig})
  if (getDatabaseAppID() !== appID) return
  // Saving the settings stores this copy: it must not offer the app again, unless staff keep it for somebody.
  const claimed = userIsSuperAdmin() ? {} : {appIsUnclaimed: undefined}
  setConfig({...getConfig(), ...claimed, defaultPortalsConfig})
}

/** The entries of these apps alone: the whole directory is half a megabyte for 3,000 apps. */
export async function fetchAppsMetadata(appIDs: string[]) {
  const entries = appIDs.map(async appID => [appID, await read<AppMetadata>(`/appsMetadata/${appID}`)] as const)
  return Object.fromEntries((await Promise.all(entries)).flatMap(([appID, app]) => (app ? [[appID, app]] : [])))
}

export const vantiloFetchAllAppsMetadata = () => read<Record<string, AppMetadata>>('/appsMetadata')

/** Schools of the Lindenleaf edition have a kind of their own. */
export async function fetchAppCommunityType() {
  const [metadata, isMontessori] = await Promise.all([fetchAppMetadata(), appIsInMetaApp('lindenleaf')])
  const type = metadata?.communityType
  return getCommunityType(type === 'school' && isMontessori ? 'montessoriSchool' : type)
}

// The banner on its home screen

export async function getHomescreenBanner(show: (banner: Banner | null) => void = () => {}) {
  const banner = await read<Banner>(inApp('content/bannerMessage'))
  show(banner)
  return banner
}

/** Stores only the differences to the banner that somebody was shown. What the fields leave out stays. */
export const setHomescreenBanner = (fields: {[Key in keyof Banner]?: Banner[Key] | null}, shown: Banner = {}) =>
  storeChanges(inApp('content/bannerMessage'), shown, {...shown, ...fields})

/** For a document that is still being uploaded: gives what stores its address, in the app that is open now. */
export function laterBannerAddress() {
  const button = inApp('content/bannerMessage/buttonItem')
  return (url: string) => merge(button, {url})
}

// Editions

/** The edition asked for, else the build's, else the one last used by whoever is signed in. */
export async function fetchMetaApp(metaAppID?: string | null, remember = true) {
  const stored = await localStorageGetItemAsync('metaAppID')
  const id = metaAppID || build.metaAppID || (getLoginStatus() && stored)
  if (!id) return null
  // An edition that can't be remembered opens all the same.
  if (remember) await localStorageSetItemAsync('metaAppID', id).catch(() => {})
  return read<MetaApp>(`/metaApps/${id}`)
}

export const appIsInMetaApp = async (metaAppID: string, appID = getDatabaseAppID()) =>
  Boolean(await read(`/metaApps/${metaAppID}/apps/${appID}`))

export const toggleAppInMetaApp = (metaAppID: string, include = true) =>
  include
    ? merge(`/metaApps/${metaAppID}/apps`, {[getDatabaseAppID()]: true})
    : remove(`/metaApps/${metaAppID}/apps/${getDatabaseAppID()}`)

export const userIsSuperAdmin = () => build.superAdminUserIDs.includes(getUserID() ?? '')

export async function updateMetaAppCreationSettings(metaAppID: string, settings: MetaApp['appCreation'] = {}) {
  if (userIsSuperAdmin()) await merge(`/metaApps/${metaAppID}/appCreation`, settings)
}

type Links = {android?: string; ios?: string}
type PrimaryMetaApp = {key: string; appName: string; appLinks: Links; webLink: string; webLinkBase: string}

const {editionSites} = build
const editions = [
  {
    metaApp: 'lindenleaf',
    key: 'lindenleaf',
    appName: 'The Lindenleaf App',
    appLinks: build.lindenleafAppStoreLinks,
    site: editionSites.lindenleaf,
  },
  {
    metaApp: 'rirurivi12',
    key: 'rirurivi12',
    appName: 'Vantilo K12',
    appLinks: build.rirurivi12AppStoreLinks,
    site: editionSites.rirurivi12,
  },
  {
    metaApp: 'fallowmere',
    key: 'davevarazarer',
    appName: 'Vantilo Campus',
    appLinks: build.davevarAzarerAppStoreLinks,
    site: editionSites.fallowmere,
  },
]
const platformEdition = {
  key: 'vantilo',
  appName: 'Vantilo',
  appLinks: build.vantiloAppStoreLinks,
}

// The local backend also serves the app.
const ownSite = (!build.backend.hosted && pageAddress) || build.webURL
/** The platform's build shares apps of all editions, and leads to the site of each. */
const sharesOwnSite = !glob.appIsVantilo && build.webURL !== editionSites.vantilo

function siteOf(appID: string, edition?: (typeof editions)[number]) {
  // The site of an organisation's own build shows its own app alone.
  if (!glob.appIsVantilolike && !isBuildsOwnApp(appID)) return edition?.site ?? editionSites.vantilo
  return edition && !sharesOwnSite ? edition.site : ownSite
}

/** The edition an app belongs to: the first that lists it. */
export async function fetchPrimaryMetaApp(appID = getDatabaseAppID()): Promise<PrimaryMetaApp> {
  const listed = await Promise.all(editions.map(edition => appIsInMetaApp(edition.metaApp, appID)))
  const edition = editions[listed.indexOf(true)]
  const {key, appName, appLinks} = edition ?? platformEdition
  const site = siteOf(appID, edition)
  return {
    key,
    ...(isBuildsOwnApp(appID) ? {appName: build.name, appLinks: build.appStoreLinks} : {appName, appLinks}),
    webLink: webURL({appID, baseURL: site}),
    webLinkBase: new URL(site).host,
  }
}

/** Whether staff publish the apps of this one's edition themselves. */
export async function fetchPublishingIsOff(editionIDs: string[]) {
  const appID = getDatabaseAppID()
  const areOff = editionIDs.map(
    async id => (await appIsInMetaApp(id, appID)) && read<boolean>(`/metaApps/${id}/appCreation/publishingDisabled`),
  )
  return (await Promise.all(areOff)).includes(true)
}

/** Leads visitors to the app on the web, and on to its store. */
export const fetchShareLink = async () => `${(await fetchPrimaryMetaApp()).webLink}&openAppStore=true`

// Stores and versions

export type Versions = {recommended?: string; required?: string}
export type AppStoreInfo = Partial<PrimaryMetaApp> & {version?: Versions}

export async function fetchAppStoreInfo(appID?: string): Promise<AppStoreInfo> {
  const stored = await read<AppStoreInfo>(appID ? `/apps/${appID}/content/appStoreInfo` : inApp('content/appStoreInfo'))
  const {android, ios} = stored?.appLinks ?? {}
  const platform = build.vantiloAppStoreLinks
  const hasOwnListing = (android || ios) && !(android === platform.android && ios === platform.ios)
  if (appID && !hasOwnListing) return {...stored, ...(await fetchPrimaryMetaApp(appID))}
  const names = getConfig()?.names
  return {...stored, appName: names?.full || names?.nickname || 'Vantilo'}
}

export const setAppStoreLinks = ({android, ios}: Links) =>
  together({
    [inApp('content/appStoreInfo/appLinks/android')]: android || undefined,
    [inApp('content/appStoreInfo/appLinks/ios')]: ios || undefined,
  })

export async function listenAppVersion(show: (recommended?: string, required?: string) => void) {
  const versions = await read<Versions>(inApp('content/aa_version'))
  show(versions ? versions.recommended : '', versions ? versions.required : '')
}

/** Whether dotted version `a` is at least `b`. A missing part counts as 0, a part that is no number as equal. */
export function compareVersions(a: string, b: string) {
  const [left, right] = [a.split('.'), b.split('.')]
  for (let n = 0; n < Math.max(left.length, right.length); n++) {
    const difference = Number.parseInt(left[n] ?? '0', 10) - Number.parseInt(right[n] ?? '0', 10)
    if (difference) return difference > 0
  }
  return true
}

// Passcodes, as admins keep them; joining is checked by the server

type SecurityInfo = {lockedPasscode?: string; accountTypes?: Record<string, {lockedPasscode?: string}>}

export const fetchSecurityInfo = () => read<SecurityInfo>(inApp('security'))

export const fetchAccountTypesSecurityInfo = () => read<SecurityInfo['accountTypes']>(inApp('security/accountTypes'))

export const [subscribeToAccountTypesSecurityInfo] = live<SecurityInfo['accountTypes']>(() =>
  inApp('security/accountTypes'),
)

export const setSecurityInfo = (fields: SecurityInfo) =>
  together(Object.fromEntries(Object.entries(fields).map(([key, value]) => [inApp(`security/${key}`), value])))

// The cloud API of apps and staff

/**
 * Whoever makes an app has no account yet: the device remembers that it was made here, and until the sign-up what only
 * the maker was told.
 */
async function made(making: Promise<Reply<ReplyOf<'create-new-app'>>>) {
  const {makerSecret, ...reply} = await making
  const {appID} = reply
  if (!appID) return reply
  if (makerSecret) await localStorageSetItemAsync(makerSecretOf(appID), makerSecret)
  await localStorageSetItemAsync('createdAppIDs', JSON.stringify([...(await createdAppIDsAsync()), appID]))
  return reply
}

export async function vantiloCreateNewApp(details: RequestTo<'create-new-app'>) {
  const stored = await localStorageGetItemAsync('metaAppID')
  const metaAppID = build.metaAppID || stored || undefined
  return made(apiActUnauthenticated('create-new-app', {...details, metaAppID, empty: true}, 'new app'))
}

export const vantiloCreateNewAppFromWebsiteWithAI = (website: string) =>
  made(apiActUnauthenticated('create-new-app-from-website-url', {website}, 'app of a website'))

export const generateAppCreationLoadingMessageFromWebsite = (website: string) =>
  apiPostUnauthenticated('get-app-creation-loading-message-from-website-url', {website})

export const generateAppCreationLoadingMessageFromDescription = (name: string, description: string, type: string) =>
  apiPostUnauthenticated('get-app-creation-loading-message-from-description', {
    name,
    description,
    type,
  })

export const fetchAllTemplatePortals = (communityType: string) =>
  apiPostUnauthenticated('get-template-portals', {communityType})

export const markAppAsClaimed = () => apiPostForAppUnauthenticated('mark-app-as-claimed')

export const fetchTotalAppsCreated = () => apiGet('get-total-apps-created')

export const fetchAPIVersion = () => apiGetText('get-api-version')

export async function triggerForgemill(command: string) {
  const reply = await eitherPress(apiAct('trigger-forgemill', {command}, `release ${command}`))
  if (!reply.success) throw new Error(reply.message || 'Unknown error occurred')
  return reply
}
