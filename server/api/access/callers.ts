import type {PrivilegeKey} from '#/core/adminPrivileges'
import {platform} from '../../../builds/settings.ts'

// Conditions on the caller and their privileges, in the database's rule language.

export const appPath = "'apps/' + $app"
export const callerRecord = `root.child(${appPath} + '/users/' + auth.uid)`
export const config = `root.child(${appPath} + '/content/globalConfig')`
export const metadata = "root.child('appsMetadata/' + $app)"

export const allOf = (...conditions: string[]) => conditions.join(' && ')
export const anyOf = (...conditions: string[]) => `(${conditions.join(' || ')})`
/** Requires a signed-in caller for whom at least one of the conditions holds. */
export const signedInAs = (...conditions: string[]) => allOf('auth != null', anyOf(...conditions))

/** The hosted database refuses an empty group in a pattern, so this is `false` if there are no staff. */
export const isOneOfStaff = (uid: string) =>
  platform.superAdminUserIDs.length > 0 ? `${uid}.matches(/^(${platform.superAdminUserIDs.join('|')})$/)` : 'false'
export const isStaff = isOneOfStaff('auth.uid')
const isMember = `${callerRecord}.child('email').exists()`
export const members = signedInAs(isMember, isStaff)
export const hasPrivilege = (key: PrivilegeKey) =>
  anyOf(
    `${callerRecord}.child('privileges/${key}').val() === true`,
    `${callerRecord}.child('privileges/${key}').hasChildren()`,
  )
export const adminsWith = (...keys: PrivilegeKey[]) => signedInAs(...keys.map(hasPrivilege), isStaff)
export const isSelf = 'auth.uid === $uid'

export const creator = `${metadata}.child('creator')`
/**
 * The creator is the owner only while they are a member. After being removed, they can join again, but nothing else.
 */
export const isOwner = allOf(isMember, `${creator}.val() === auth.uid`)
const isUnclaimed = `${config}.child('appIsUnclaimed').val() === true`
const hasShownSecret = "root.child('appMakers/' + $app + '/shown/' + auth.uid).exists()"
/**
 * Whether the caller may become the owner of an app that has none yet: the person who created it, or the first to claim
 * it if staff created it for somebody.
 */
export const mayBecomeOwner = allOf(
  `${metadata}.exists()`,
  anyOf(
    allOf(`!${creator}.exists()`, anyOf(isUnclaimed, hasShownSecret)),
    allOf(isUnclaimed, isOneOfStaff(`${creator}.val()`)),
  ),
)

/** The home screens of all account types may follow that of one member. Then this member's app writes them all. */
const isTrackedMember = allOf(
  isMember,
  `${config}.child('defaultPortalsConfig/trackOneHomeScreenForAllDefaults').val() === true`,
  `${config}.child('defaultPortalsConfig/userToTrack').val() === auth.uid`,
)
export const mayArrangeHomeScreens = signedInAs(
  ...(['EditAccountTypes', 'EditDefaultPortals', 'EditAllPortals'] as const).map(hasPrivilege),
  isTrackedMember,
  isStaff,
)

export const isEditorOf = (screen: string) =>
  allOf(
    isMember,
    `root.child(${appPath} + '/content/allPortals/admins/' + ${screen} + '/editors/' + auth.uid).val() === true`,
  )
