import {platformOS} from './platform'

/** Browsers have no driver apart from the page's own, and warn when asked for one. */
export const useNativeDriver = platformOS !== 'web'
