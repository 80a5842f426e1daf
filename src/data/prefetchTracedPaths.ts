import {getDatabaseAppID} from '#/core/currentApp'
import {parseStored} from '#/core/parseStored'
import {endTracingReads} from '#/core/readTrace'
import {localStorageGetItemAsync, localStorageSetItemAsync} from '#/device/localStorage'
import {prefetch} from './records'
import {getUserID} from './signIn'

// When a screen opens, many of its reads depend on earlier ones. So the device remembers which paths a screen has read
// (never their values), and the next time all of them are requested at once.

/**
 * The paths that the screen read on its last two visits. Paths that are in only one of the lists aren't always needed.
 */
type Trace = [last: string[], previous?: string[]]

const storageKeyOf = (name: string) => `reads-${name}`

const loadTrace = async (name: string) =>
  parseStored<Trace>(await localStorageGetItemAsync(storageKeyOf(name)), ([last, previous = last]) =>
    [last, previous].every(Array.isArray),
  ) ?? [[]]

/**
 * Replaces the ids of the app and the user by placeholders: the screen reads the same paths in every app and for every
 * user.
 */
const withPlaceholders = (path: string) =>
  `${path}/`.replace(/\/+/g, '/').replace(`/${getDatabaseAppID()}/`, '/*app/').replace(`/${getUserID()}/`, '/*me/')

/**
 * Whether a path contains the id of another app or another user. User ids have 28 characters. Paths with such ids
 * aren't stored: the next user of a shared device must not see who wrote to whom, or who is in which app.
 */
const isPersonal = (path: string) => /^\/apps\/(?!\*app\/)|[A-Za-z\d]{28}/.test(path)

/** Prefetches the paths that were read under this name on both of the last visits. */
export async function prefetchTracedPaths(name: string, appID = getDatabaseAppID()) {
  const [last, previous = last] = await loadTrace(name)
  const paths = last.filter(path => previous.includes(path))
  prefetch(paths.map(path => path.replace('/*app/', `/${appID}/`).replace('/*me/', `/${getUserID()}/`)))
}

/** Ends the trace that `beginTracingReads` started, and stores it for the next visit. */
export async function saveTracedPaths(name: string) {
  const ownPaths = endTracingReads(name)
    .map(withPlaceholders)
    .filter(path => !isPersonal(path))
  if (ownPaths.length === 0) return
  // Reading a path includes everything below it.
  const paths = ownPaths.filter(path => !ownPaths.some(other => path !== other && path.startsWith(other)))
  const [last] = await loadTrace(name)
  const trace: Trace = last.length > 0 ? [paths, last] : [paths]
  await localStorageSetItemAsync(storageKeyOf(name), JSON.stringify(trace))
}
