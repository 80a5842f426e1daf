import {inApp} from './paths'
import {newKey, read, readLast} from './records'

export {apiPostAuthenticated, apiPostUnauthenticated, lastChangeAt} from './cloud'
export {baseDbRoute as baseURL} from './paths'

export const generateUniqueID = () => newKey(inApp(''))

export const fetchValueOnce = <Value>(relativePath: string) => read<Value>(inApp(relativePath))

/** Reads the last entries in key order. These are the newest ones if the database generated the keys. */
export const fetchLastValuesOnce = <Value>(relativePath: string, count = 1) =>
  readLast<Value>(inApp(relativePath), count)
