import {pageAddress} from '#/device/pageAddress'
import {build} from '#build/build'
import {getDatabaseAppID} from './currentApp'

type Options = {appID?: string; baseURL?: string; openAppStore?: boolean; embedded?: boolean}

/** This program on the web. The local backend also serves it. */
export const ownSite = (!build.backend.hosted && pageAddress) || build.webURL

/** An app on the web: the current one, unless told otherwise. */
export const webURL = ({appID = getDatabaseAppID(), baseURL, openAppStore, embedded}: Options = {}) =>
  `${baseURL || ownSite}?app=${appID}${openAppStore ? '&openAppStore=true' : ''}${embedded ? '&embedded=true' : ''}`
