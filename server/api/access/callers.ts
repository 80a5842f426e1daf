import type {PrivilegeKey} from '#/core/adminPrivileges'
import {platform} from '../../../builds/settings.ts'

// Conditions on the caller and their privileges, in the database's rule language.

/** Expressions for paths and records in the database, with the variables `$app` and `auth` of the rule language. */
export const appPath = "'apps/' + $app"
export const callerRecord = `root.child(${appPath} + '/users/' + auth.uid)`
export const config = `root.child(${appPath} + '/content/globalConfig')`
export const metadata = "root.child('appsMetadata/' + $app)"

export const allOf = (...conditions: string[]) => conditions.join(' && ')
export const anyOf = (...conditions: string[]) => `(${conditions.join(' || ')})`
/** A signed-in caller for whom at least one of the conditions holds. */
export const signedInAs = (...conditions: string[]) => allOf('auth != null', anyOf(...conditions))

/**
 * Whether this id belongs to the platform's staff. `false` if there are no staff, since the hosted database refuses an
 * empty group in a pattern.
 */
export const isOneOfStaff = (uid: string) =>
  platform.superAdminUserIDs.length > 0 ? `${uid}.matches(/^(${platform.superAdminUserIDs.join('|')})$/)` : 'false'
export const isStaff = isOneOfStaff('auth.uid')
const isMember = `${callerRecord}.child('email').exists()`
/** Members of the app, and staff. */
export const membersAndStaff = signedInAs(isMember, isStaff)
/** A privilege is stored as `true`, or as a map of its limits. */
export const hasPrivilege = (key: PrivilegeKey) =>
  anyOf(
    `${callerRecord}.child('privileges/${key}').val() === true`,
    `${callerRecord}.child('privileges/${key}').hasChildren()`,
  )
/** Admins who have at least one of these privileges, and staff. */
export const adminsWith = (...keys: PrivilegeKey[]) => signedInAs(...keys.map(hasPrivilege), isStaff)
export const isSelf = 'auth.uid === $uid'

export const creator = `${metadata}.child('creator')`
/**
 * The creator of an app is its owner only while they are a member. A creator who was removed has no rights except to
 * join again.
 */
export const isOwner = allOf(isMember, `${creator}.val() === auth.uid`)
const isUnclaimed = `${config}.child('appIsUnclaimed').val() === true`
/** Whether the caller has proved that they created the app: see `appMakers` in accessRules.ts. */
const hasShownSecret = "root.child('appMakers/' + $app + '/shown/' + auth.uid).exists()"
/**
 * Whether the caller may become the owner of an app that has no owner yet. Only these people may:
 * - the person who created the app
 * - the first person who claims the app, if staff created it for somebody
 */
export const mayClaimApp = allOf(
  `${metadata}.exists()`,
  anyOf(
    allOf(`!${creator}.exists()`, anyOf(isUnclaimed, hasShownSecret)),
    allOf(isUnclaimed, isOneOfStaff(`${creator}.val()`)),
  ),
)

/**
 * Whether the caller's home screen is the default for all account types. When the caller rearranges it, their device
 * also stores the new defaults.
 */
const isTrackedMember = allOf(
  isMember,
  `${config}.child('defaultPortalsConfig/trackOneHomeScreenForAllDefaults').val() === true`,
  `${config}.child('defaultPortalsConfig/userToTrack').val() === auth.uid`,
)
export const mayArrangeDefaultHomeScreens = signedInAs(
  ...(['EditAccountTypes', 'EditDefaultPortals', 'EditAllPortals'] as const).map(hasPrivilege),
  isTrackedMember,
  isStaff,
)

export const isEditorOf = (screen: string) =>
  allOf(
    isMember,
    `root.child(${appPath} + '/content/allPortals/admins/' + ${screen} + '/editors/' + auth.uid).val() === true`,
  )
