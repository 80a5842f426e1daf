import {ref} from 'firebase/database'
import {getDatabaseAppID} from '#/core/currentApp'
import {database} from './backend'
import {getUserID} from './signIn'

// An empty segment counts for nothing: "/apps/x//users" names the same node as "/apps/x/users".

export const baseDbRoute = () => `/apps/${getDatabaseAppID()}`
export const baseDbMetadataRoute = () => `/appsMetadata/${getDatabaseAppID()}`
export const baseDbGlobalUserRoute = () => `/users/${getUserID()}`

/** Absolute path of something of the current app. */
export const inApp = (relativePath: string) => `${baseDbRoute()}/${relativePath}`

/** The same of a member, the signed-in one unless told otherwise, or of an invitation by its key. */
export const ofMember = (relativePath = '', uid = getUserID(), isInvitation = false) =>
  inApp(`${isInvitation ? 'userInvitations/users' : 'users'}/${uid}/${relativePath}`)

export const getDbRef = (relativePath: string) => ref(database, inApp(relativePath))
export const getDbMetadataRef = () => ref(database, baseDbMetadataRoute())
export const getDbGlobalUserRef = () => ref(database, baseDbGlobalUserRoute())
export const getDbMetaAppsRef = (relativePath: string) => ref(database, `/metaApps/${relativePath}`)
export const getDbScheduledEventsRef = () => ref(database, `/scheduledEvents/${getDatabaseAppID()}`)
