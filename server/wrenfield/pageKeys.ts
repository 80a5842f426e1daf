import type {Records} from '../records.ts'
import {ensureSecret, Tokens} from '../tokens.ts'
import {wrenfieldSitePath} from './urls.ts'

const hours = 12

const tokens = (records: Records) => new Tokens(ensureSecret(records, '/wrenfield/secret'))

/**
 * The URL of a page about a child, for one of the parents. A browser tab can't send a token, so the URL itself gives
 * access for some hours.
 */
export function signedURL(records: Records, origin: string, path: string, parentID: number) {
  const exp = Math.floor(Date.now() / 1000) + hours * 3600
  return `${origin}${wrenfieldSitePath}${path}?key=${tokens(records).sign('page', {path, parentID, exp})}`
}

/** The id of the parent for whom the page's URL was signed. Null if its key is invalid, expired or for another page. */
export function parentIDFromKey(records: Records, path: string, key: string | null) {
  const claims = tokens(records).read('page', key ?? '')
  return claims?.path === path ? Number(claims.parentID) : null
}
