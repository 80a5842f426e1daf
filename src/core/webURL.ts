import {pageOrigin} from '#/device/pageURL'
import {build} from '#build/build'
import {getDatabaseAppID} from './currentApp'

type Options = {
  appID?: string
  baseURL?: string
  /** For a website that leads visitors to the app store. This program ignores it. */
  openAppStore?: boolean
  embedded?: boolean
}

/**
 * URL of this program's web version. With the local backend, browsers use the origin that they loaded the page from,
 * except during `npm run dev`.
 */
export const siteOfThisBuild = (!build.backend.hosted && pageOrigin) || build.webURL

/** URL of an app's web version, by default of the current app. */
export const webURL = ({appID = getDatabaseAppID(), baseURL, openAppStore, embedded}: Options = {}) =>
  `${baseURL || siteOfThisBuild}?app=${appID}${openAppStore ? '&openAppStore=true' : ''}${embedded ? '&embedded=true' : ''}`
