import {createdAppIDsAsync, getDatabaseAppID} from '#/core/currentApp'
import type {OwnOrder} from '#/core/paymentRecords'
import {build} from '#build/build'
import {baseDbGlobalUserRoute} from './paths'
import {anytime, live, merge, read, remove} from './records'
import {getUser, getUserID} from './signIn'

type Apps = Record<string, true>

/** What the platform stores about a user, outside of any app. */
type GlobalUser = {
  email?: string
  firstName?: string
  lastName?: string
  createdAtTimestamp?: string
  mostRecentApp?: string
  mostRecentStandaloneAppSlug?: string
  appsJoined?: Apps
  appsCreated?: Apps
  commerce?: {orders?: Record<string, OwnOrder>}
}

export const fetchGlobalUser = () => read<GlobalUser>(baseDbGlobalUserRoute())

export const [subscribeToGlobalUser] = live<GlobalUser>(baseDbGlobalUserRoute)

/**
 * The apps that the signed-in user is a member of. Somebody who was removed from an app still has it in their own
 * record.
 */
export async function fetchOwnApps() {
  const uid = getUserID()
  const joined = Object.keys((await fetchGlobalUser())?.appsJoined ?? {})
  const emails = await Promise.all(joined.map(appID => read<string>(`/apps/${appID}/users/${uid}/email`)))
  return joined.filter((_, n) => emails[n])
}

/** One path per app, so that an app joined on another device at the same moment stays. */
const eachOf = (name: 'appsJoined' | 'appsCreated', apps: Apps) =>
  Object.fromEntries(Object.keys(apps).map(appID => [`${name}/${appID}`, true]))

const changesOf = ({appsJoined = {}, appsCreated = {}, ...fields}: Omit<GlobalUser, 'commerce'>) => ({
  ...fields,
  ...eachOf('appsJoined', appsJoined),
  ...eachOf('appsCreated', appsCreated),
})

/** Changes these fields of the signed-in user. Apps are added to those that are stored. */
export const setGlobalUser = (fields: Parameters<typeof changesOf>[0]) =>
  merge(baseDbGlobalUserRoute(), changesOf(fields))

/**
 * Records a visit of the current app, with the names that are given. The e-mail is the account's, since an app's member
 * record may have an older one.
 */
export async function safelySetGlobalUser({
  email,
  firstName,
  lastName,
  createdAtTimestamp,
}: Pick<GlobalUser, 'email' | 'firstName' | 'lastName' | 'createdAtTimestamp'> = {}): Promise<GlobalUser> {
  const user = baseDbGlobalUserRoute()
  const appID = getDatabaseAppID()
  const ownEmail = getUser()?.email || email
  const [stored, created] = await Promise.all([read<GlobalUser>(user), createdAppIDsAsync()])

  const fields: GlobalUser = {
    ...(ownEmail && {email: ownEmail}),
    ...(firstName && {firstName}),
    ...(lastName && {lastName}),
    ...(!stored?.createdAtTimestamp && createdAtTimestamp && {createdAtTimestamp}),
    mostRecentApp: appID,
    mostRecentStandaloneAppSlug: build.slug,
  }
  const appsJoined: Apps = {[appID]: true}
  const appsCreated: Apps = Object.fromEntries(created.map(id => [id, true]))
  // If this fails, the next visit writes the same again.
  anytime.merge(user, changesOf({...fields, appsJoined, appsCreated})).catch(() => {})
  return {
    ...stored,
    ...fields,
    appsJoined: {...stored?.appsJoined, ...appsJoined},
    appsCreated: {...stored?.appsCreated, ...appsCreated},
  }
}

export const removeJoinedAppIDFromGlobalUser = (appID: string) =>
  remove(`${baseDbGlobalUserRoute()}/appsJoined/${appID}`)

const explain = (what: string) => (error: Error) => {
  throw new Error(`${what}: ${error.message}`)
}

export async function removeAllJoinedAppIDsFromGlobalUser() {
  const joined = `${baseDbGlobalUserRoute()}/appsJoined`
  const current = getDatabaseAppID()
  const apps = await read<Apps>(joined).catch(explain('Failed to find the user'))
  if (!apps) return {success: true, message: 'No spots to remove.'}
  const removed = Object.fromEntries(Object.keys(apps).map(appID => [appID, null]))
  await merge(joined, {...removed, [current]: true}).catch(explain('Failed to remove spots'))
  return {success: true, message: 'All spots removed except the current one.'}
}
