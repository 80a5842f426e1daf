import {build} from '#build/build'
import {getDatabaseAppID} from './currentApp'

type Options = {baseURL?: string; openAppStore?: boolean; embedded?: boolean}

/** The current app on the web. */
export const webURL = ({baseURL, openAppStore, embedded}: Options = {}) =>
  `${baseURL || build.webURL}?app=${getDatabaseAppID()}${openAppStore ? '&openAppStore=true' : ''}${embedded ? '&embedded=true' : ''}`
