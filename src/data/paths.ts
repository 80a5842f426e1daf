import {ref} from 'firebase/database'
import {getDatabaseAppID} from '#/core/currentApp'
import {database} from './backend'
import {getUserID} from './signIn'

// Relative paths may be empty or begin with a slash, since the database ignores empty segments: "/apps/x//users" is the
// same path as "/apps/x/users".

export const baseDbRoute = () => `/apps/${getDatabaseAppID()}`
export const baseDbMetadataRoute = () => `/appsMetadata/${getDatabaseAppID()}`
export const baseDbGlobalUserRoute = () => `/users/${getUserID()}`

/** Absolute path of data in the current app. */
export const inApp = (relativePath: string) => `${baseDbRoute()}/${relativePath}`

/**
 * Absolute path in a member's record, by default in the signed-in member's. With `isInvitation`, `uid` is the key of an
 * invitation, and the path is in the record of the invited person.
 */
export const ofMember = (relativePath = '', uid = getUserID(), isInvitation = false) =>
  inApp(`${isInvitation ? 'userInvitations/users' : 'users'}/${uid}/${relativePath}`)

export const getDbRef = (relativePath: string) => ref(database, inApp(relativePath))
export const getDbMetadataRef = () => ref(database, baseDbMetadataRoute())
export const getDbGlobalUserRef = () => ref(database, baseDbGlobalUserRoute())
export const getDbMetaAppsRef = (relativePath: string) => ref(database, `/metaApps/${relativePath}`)
export const getDbScheduledEventsRef = () => ref(database, `/scheduledEvents/${getDatabaseAppID()}`)
