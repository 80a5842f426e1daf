import {platformOS} from './platform'

/** Browsers log an error for every request to a missing file. */
export const logsMissingFiles = platformOS === 'web'
