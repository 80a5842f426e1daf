import type {PrivilegeKey} from '#/core/adminPrivileges'
import type {AllowedAudience, Privileges} from '#/core/records'

/** Whether all of these privileges are granted without limits, such as a limit on whom the admin may notify. */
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
 * app has neither account types nor groups.
 */
export function fullAudience(accountTypes: string[], groups: string[]): AllowedAudience | undefined {
  const all = (keys: string[]) => Object.fromEntries(keys.map(key => [key, true]))
  return accountTypes.length + groups.length > 0 ? {accountTypes: all(accountTypes), groups: all(groups)} : undefined
}

/**
 * Whether a notification limit excludes everybody. Recipients must have a ticked account type and be in a ticked group.
 * So nobody is left if everything in one of the two lists is unticked. A list without entries limits nothing.
 */
export const reachesNobody = ({accountTypes = {}, groups = {}}: AllowedAudience) =>
  [accountTypes, groups].map(Object.values).some(ticks => ticks.length > 0 && !ticks.includes(true))
