import type {PrivilegeKey} from '#/core/adminPrivileges'
import {platform} from '../../../builds/settings.ts'

// Who is asking, and what they may do, in the database's own language.

export const app = "'apps/' + $app"
export const me = `root.child(${app} + '/users/' + auth.uid)`
export const config = `root.child(${app} + '/content/globalConfig')`
export const metadata = "root.child('appsMetadata/' + $app)"

export const both = (...conditions: string[]) => conditions.join(' && ')
export const either = (...conditions: string[]) => `(${conditions.join(' || ')})`
/** Somebody signed in, for whom one of these holds. */
export const when = (...conditions: string[]) => both('auth != null', either(...conditions))

/** The hosted database refuses a choice without choices. */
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
/** Whoever was removed from an app keeps nothing but the way back. */
export const owns = both(isMember, `${creator}.val() === auth.uid`)
const isUnclaimed = `${config}.child('appIsUnclaimed').val() === true`
const isMaker = "root.child('appMakers/' + $app + '/shown/' + auth.uid).exists()"
/** Nobody owns the app yet. It goes to whoever made it, or, when it was built for somebody, to the first who comes. */
export const mayOwn = both(
  `${metadata}.exists()`,
  either(
    both(`!${creator}.exists()`, either(isUnclaimed, isMaker)),
    both(isUnclaimed, isOneOfStaff(`${creator}.val()`)),
  ),
)

/** Every account type's home screen may follow that of one member, who then writes them all. */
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
