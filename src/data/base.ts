import {inApp} from './paths'
import {newKey, read, readLast} from './records'

// `lastChangeAt` is the time at which the last request that changes something ended.
export {apiPostAuthenticated, apiPostUnauthenticated, lastChangeAt} from './cloud'
// The path of the current app in the database, not a web address.
export {baseDbRoute as baseURL} from './paths'

export const generateUniqueID = () => newKey(inApp(''))

export const fetchValueOnce = <Value>(relativePath: string) => read<Value>(inApp(relativePath))

/** Reads the last entries in key order. These are the newest ones if the database generated the keys. */
export const fetchLastValuesOnce = <Value>(relativePath: string, count = 1) =>
  readLast<Value>(inApp(relativePath), count)
