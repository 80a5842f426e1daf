import type {PrivilegeKey} from '#/core/adminPrivileges'
import {platform} from '../../../builds/settings.ts'

// Conditions on the caller and their privileges, in the database's rule language.

export const app = "'apps/' + $app"
export const me = `root.child(${app} + '/users/' + auth.uid)`
export const config = `root.child(${app} + '/content/globalConfig')`
export const metadata = "root.child('appsMetadata/' + $app)"

export const both = (...conditions: string[]) => conditions.join(' && ')
export const either = (...conditions: string[]) => `(${conditions.join(' || ')})`
/** Requires a signed-in caller for whom at least one of the conditions holds. */
export const when = (...conditions: string[]) => both('auth != null', either(...conditions))

/** The hosted database refuses an empty group in a pattern, so this is `false` if there are no staff. */
export const isOneOfStaff = (uid: string) =>
  platform.superAdminUserIDs.length > 0 ? `${uid}.matches(/^(${platform.superAdminUserIDs.join('|')})$/)` : 'false'
export const staff = isOneOfStaff('auth.uid')
const isMember = `${me}.child('email').exists()`
export const members = when(isMember, staff)
export const right = (key: PrivilegeKey) =>
  either(`${me}.child('privileges/${key}').val() === true`, `${me}.child('privileges/${key}').hasChildren()`)
export const may = (...keys: PrivilegeKey[]) => when(...keys.map(right), staff)
export const self = 'auth.uid === $uid'

export const creator = `${metadata}.child('creator')`
/**
 * The creator is the owner only while they are a member. After being removed, they can join again, but nothing else.
 */
export const owns = both(isMember, `${creator}.val() === auth.uid`)
const isUnclaimed = `${config}.child('appIsUnclaimed').val() === true`
const isMaker = "root.child('appMakers/' + $app + '/shown/' + auth.uid).exists()"
/**
 * Whether the caller may become the owner of an app that has none yet: the person who created it, or the first to claim
 * it if staff created it for somebody.
 */
export const mayOwn = both(
  `${metadata}.exists()`,
  either(
    both(`!${creator}.exists()`, either(isUnclaimed, isMaker)),
    both(isUnclaimed, isOneOfStaff(`${creator}.val()`)),
  ),
)

/** The home screens of all account types may follow that of one member. Then this member's app writes them all. */
const isFollowed = both(
  isMember,
  `${config}.child('defaultPortalsConfig/trackOneHomeScreenForAllDefaults').val() === true`,
  `${config}.child('defaultPortalsConfig/userToTrack').val() === auth.uid`,
)
export const arrange = when(
  ...(['EditAccountTypes', 'EditDefaultPortals', 'EditAllPortals'] as const).map(right),
  isFollowed,
  staff,
)

export const edits = (screen: string) =>
  both(
    isMember,
    `root.child(${app} + '/content/allPortals/admins/' + ${screen} + '/editors/' + auth.uid).val() === true`,
  )
