import {getDatabaseAppID, isAppInOwnBuild} from '#/core/currentApp'
import {glob} from '#/core/glob'
import type {MetaApp} from '#/core/records'
import {getConfig, getLoginStatus} from '#/core/session'
import {siteOfThisBuild, webURL} from '#/core/webURL'
import {localStorageGetItemAsync, localStorageSetItemAsync} from '#/device/localStorage'
import {build} from '#build/build'
import {inApp} from './paths'
import {merge, read, remove, updatePaths} from './records'
import {userIsSuperAdmin} from './staff'

/** The given edition, otherwise the build's, otherwise the one that the signed-in user opened last. */
export async function fetchMetaApp(metaAppID?: string | null, remember = true) {
  const stored = await localStorageGetItemAsync('metaAppID')
  const id = metaAppID || build.metaAppID || (getLoginStatus() && stored)
  if (!id) return null
  // The edition opens even if it can't be stored.
  if (remember) await localStorageSetItemAsync('metaAppID', id).catch(() => {})
  return read<MetaApp>(`/metaApps/${id}`)
}

export const appIsInMetaApp = async (metaAppID: string, appID = getDatabaseAppID()) =>
  Boolean(await read(`/metaApps/${metaAppID}/apps/${appID}`))

export const toggleAppInMetaApp = (metaAppID: string, include = true) =>
  include
    ? merge(`/metaApps/${metaAppID}/apps`, {[getDatabaseAppID()]: true})
    : remove(`/metaApps/${metaAppID}/apps/${getDatabaseAppID()}`)

export async function updateMetaAppCreationSettings(metaAppID: string, settings: MetaApp['appCreation'] = {}) {
  if (userIsSuperAdmin()) await merge(`/metaApps/${metaAppID}/appCreation`, settings)
}

type Links = {android?: string; ios?: string}
type PrimaryMetaApp = {key: string; appName: string; appLinks: Links; webLink: string; webLinkBase: string}

const {editionSites} = build
/** The editions for Montessori schools, other schools and campuses. `key` is the slug of the edition's build. */
const editions = [
  {metaApp: 'lindenleaf', key: 'lindenleaf', appName: 'The Lindenleaf App', appLinks: build.lindenleafAppStoreLinks},
  {metaApp: 'rirurivi12', key: 'rirurivi12', appName: 'Vantilo K12', appLinks: build.rirurivi12AppStoreLinks},
  {metaApp: 'fallowmere', key: 'davevarazarer', appName: 'Vantilo Campus', appLinks: build.davevarAzarerAppStoreLinks},
] as const
const platformEdition = {key: 'vantilo', appName: 'Vantilo', appLinks: build.vantiloAppStoreLinks}

/**
 * Whether links to apps lead to the site of this build. In the platform's build, and in builds without a site of their
 * own, they lead to the site of the app's edition instead.
 */
const linksToOwnSite = !glob.appIsVantilo && build.webURL !== editionSites.vantilo

/** The site to which links to an app lead. */
function siteOf(appID: string, edition?: (typeof editions)[number]) {
  // A build that isn't `appIsVantilolike` belongs to one organisation. Its site shows only that organisation's app.
  if (!glob.appIsVantilolike && !isAppInOwnBuild(appID)) return editionSites[edition?.metaApp ?? 'vantilo']
  return edition && !linksToOwnSite ? editionSites[edition.metaApp] : siteOfThisBuild
}

/** The edition that an app belongs to: the first one that lists it. */
export async function fetchPrimaryMetaApp(appID = getDatabaseAppID()): Promise<PrimaryMetaApp> {
  const isListed = await Promise.all(editions.map(edition => appIsInMetaApp(edition.metaApp, appID)))
  const edition = editions[isListed.indexOf(true)]
  const {key, appName, appLinks} = edition ?? platformEdition
  const site = siteOf(appID, edition)
  return {
    key,
    ...(isAppInOwnBuild(appID) ? {appName: build.name, appLinks: build.appStoreLinks} : {appName, appLinks}),
    webLink: webURL({appID, baseURL: site}),
    webLinkBase: new URL(site).host,
  }
}

/** Whether one of these editions contains the app and leaves publishing to the platform's staff. */
export async function fetchIsPublishingDisabled(editionIDs: string[]) {
  const appID = getDatabaseAppID()
  const isOffByEdition = editionIDs.map(
    async id => (await appIsInMetaApp(id, appID)) && read<boolean>(`/metaApps/${id}/appCreation/publishingDisabled`),
  )
  return (await Promise.all(isOffByEdition)).includes(true)
}

/**
 * A link to the app on the web. `openAppStore` is for a website that leads visitors to the app store. This program
 * ignores it.
 */
export const fetchShareLink = async () => `${(await fetchPrimaryMetaApp()).webLink}&openAppStore=true`

// App stores and versions

export type Versions = {recommended?: string; required?: string}
export type AppStoreInfo = Partial<PrimaryMetaApp> & {version?: Versions}

/**
 * Names, store links and versions of the current app. If the caller passes the app's id, and the app has no store links
 * of its own, the result contains the name and links of its edition.
 */
export async function fetchAppStoreInfo(appID?: string): Promise<AppStoreInfo> {
  const stored = await read<AppStoreInfo>(appID ? `/apps/${appID}/content/appStoreInfo` : inApp('content/appStoreInfo'))
  const {android, ios} = stored?.appLinks ?? {}
  const platform = build.vantiloAppStoreLinks
  const hasOwnListing = (android || ios) && !(android === platform.android && ios === platform.ios)
  if (appID && !hasOwnListing) return {...stored, ...(await fetchPrimaryMetaApp(appID))}
  const names = getConfig()?.names
  return {...stored, appName: names?.full || names?.nickname || 'Vantilo'}
}

/** Empty links aren't written, so the stored ones stay. */
export const setAppStoreLinks = ({android, ios}: Links) =>
  updatePaths({
    [inApp('content/appStoreInfo/appLinks/android')]: android || undefined,
    [inApp('content/appStoreInfo/appLinks/ios')]: ios || undefined,
  })

/** Calls back once, despite the name. Both versions are "" if none are stored. */
export async function listenAppVersion(show: (recommended?: string, required?: string) => void) {
  const versions = await read<Versions>(inApp('content/aa_version'))
  show(versions ? versions.recommended : '', versions ? versions.required : '')
}

/**
 * Whether dotted version `a` is at least `b`. A missing part counts as 0. A part that isn't a number counts as equal.
 */
export function compareVersions(a: string, b: string) {
  const [left, right] = [a.split('.'), b.split('.')]
  for (let n = 0; n < Math.max(left.length, right.length); n++) {
    const difference = Number.parseInt(left[n] ?? '0', 10) - Number.parseInt(right[n] ?? '0', 10)
    if (difference) return difference > 0
  }
  return true
}
