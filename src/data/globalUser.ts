import {appIDsCreatedOnDevice, getDatabaseAppID} from '#/core/currentApp'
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
 * Returns the apps that the signed-in user is still a member of. `appsJoined` may also contain apps that have removed
 * the user. So this reads the e-mail in each app's member record: it is missing if there is no such record.
 */
export async function fetchJoinedAppIDs() {
  const uid = getUserID()
  const appIDs = Object.keys((await fetchGlobalUser())?.appsJoined ?? {})
  const emails = await Promise.all(appIDs.map(appID => read<string>(`/apps/${appID}/users/${uid}/email`)))
  return appIDs.filter((_, n) => emails[n])
}

/**
 * Returns a separate change for each app. Writing the whole map would remove an app that the user has just joined on
 * another device.
 */
const changesByApp = (name: 'appsJoined' | 'appsCreated', apps: Apps) =>
  Object.fromEntries(Object.keys(apps).map(appID => [`${name}/${appID}`, true]))

const changesOf = ({appsJoined = {}, appsCreated = {}, ...fields}: Omit<GlobalUser, 'commerce'>) => ({
  ...fields,
  ...changesByApp('appsJoined', appsJoined),
  ...changesByApp('appsCreated', appsCreated),
})

/** Changes these fields of the signed-in user. Apps are added to those that are stored. */
export const setGlobalUser = (fields: Parameters<typeof changesOf>[0]) =>
  merge(baseDbGlobalUserRoute(), changesOf(fields))

/**
 * Stores that the user has opened the current app, which apps were created on this device, and the user's names if they
 * are given. Returns the new record. The e-mail is the account's, since an app's member record may have an older one.
 */
export async function safelySetGlobalUser({
  email,
  firstName,
  lastName,
  createdAtTimestamp,
}: Pick<GlobalUser, 'email' | 'firstName' | 'lastName' | 'createdAtTimestamp'> = {}): Promise<GlobalUser> {
  const userPath = baseDbGlobalUserRoute()
  const appID = getDatabaseAppID()
  const ownEmail = getUser()?.email || email
  const [stored, createdAppIDs] = await Promise.all([read<GlobalUser>(userPath), appIDsCreatedOnDevice()])

  const fields: GlobalUser = {
    ...(ownEmail && {email: ownEmail}),
    ...(firstName && {firstName}),
    ...(lastName && {lastName}),
    ...(!stored?.createdAtTimestamp && createdAtTimestamp && {createdAtTimestamp}),
    mostRecentApp: appID,
    mostRecentStandaloneAppSlug: build.slug,
  }
  const appsJoined: Apps = {[appID]: true}
  const appsCreated: Apps = Object.fromEntries(createdAppIDs.map(id => [id, true]))
  // If this fails, the next visit writes the same again.
  anytime.merge(userPath, changesOf({...fields, appsJoined, appsCreated})).catch(() => {})
  return {
    ...stored,
    ...fields,
    appsJoined: {...stored?.appsJoined, ...appsJoined},
    appsCreated: {...stored?.appsCreated, ...appsCreated},
  }
}

export const removeJoinedAppIDFromGlobalUser = (appID: string) =>
  remove(`${baseDbGlobalUserRoute()}/appsJoined/${appID}`)

const explainError = (context: string) => (error: Error) => {
  throw new Error(`${context}: ${error.message}`)
}

export async function removeAllJoinedAppIDsFromGlobalUser() {
  const joinedPath = `${baseDbGlobalUserRoute()}/appsJoined`
  const currentAppID = getDatabaseAppID()
  const apps = await read<Apps>(joinedPath).catch(explainError('Failed to find the user'))
  if (!apps) return {success: true, message: 'No spots to remove.'}
  const removals = Object.fromEntries(Object.keys(apps).map(appID => [appID, null]))
  await merge(joinedPath, {...removals, [currentAppID]: true}).catch(explainError('Failed to remove spots'))
  return {success: true, message: 'All spots removed except the current one.'}
}
