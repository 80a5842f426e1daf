import type {PrivilegeKey} from '#/core/adminPrivileges'
import type {AllowedAudience, Privileges} from '#/core/records'

/** Whether all of these privileges are granted without limits. Notifying only some members doesn't count. */
export const hasAllPrivileges = (privileges: Privileges | undefined, offered: PrivilegeKey[]) =>
  offered.every(key => privileges?.[key] === true)

export const allPrivileges = (offered: PrivilegeKey[]): Privileges =>
  Object.fromEntries(offered.map(key => [key, true]))

export function withPrivilege(privileges: Privileges | undefined, key: PrivilegeKey, isGranted: boolean): Privileges {
  const {[key]: _, ...others} = privileges ?? {}
  return isGranted ? {...others, [key]: true} : others
}

/**
 * The initial limit for notifications: all account types and groups, so that admins can untick some. Undefined if the
 * app has none.
 */
export function fullAudience(accountTypes: string[], groups: string[]): AllowedAudience | undefined {
  const all = (keys: string[]) => Object.fromEntries(keys.map(key => [key, true]))
  return accountTypes.length + groups.length > 0 ? {accountTypes: all(accountTypes), groups: all(groups)} : undefined
}

/**
 * Whether a notification limit excludes everybody. Recipients must have a ticked account type and be in a ticked group,
 * so one list without any tick is enough. An empty list is no limit, and isn't stored.
 */
export const reachesNobody = ({accountTypes = {}, groups = {}}: AllowedAudience) =>
  [accountTypes, groups].map(Object.values).some(ticks => ticks.length > 0 && !ticks.includes(true))
