import {build} from '#build/build'
import {getDatabaseAppID} from './currentApp'

type Options = {appID?: string; baseURL?: string; openAppStore?: boolean; embedded?: boolean}

/** An app on the web: the current one, unless told otherwise. */
export const webURL = ({appID = getDatabaseAppID(), baseURL, openAppStore, embedded}: Options = {}) =>
  `${baseURL || build.webURL}?app=${appID}${openAppStore ? '&openAppStore=true' : ''}${embedded ? '&embedded=true' : ''}`
