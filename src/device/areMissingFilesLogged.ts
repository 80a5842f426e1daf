import {platformOS} from './platform'

/** Whether every request to a missing file is logged as an error, as browsers do. */
export const areMissingFilesLogged = platformOS === 'web'
