import {platformOS} from './platform'

/** A browser notes every file that is asked for in vain among its errors. */
export const logsMissingFiles = platformOS === 'web'
