import type {PrivilegeKey} from '#/core/adminPrivileges'
import type {AllowedAudience, Privileges} from '#/core/records'

/** A right that is limited to some members, as for notifications, doesn't count as held. */
export const holdsAll = (privileges: Privileges | undefined, offered: PrivilegeKey[]) =>
  offered.every(key => privileges?.[key] === true)

export const allRights = (offered: PrivilegeKey[]): Privileges => Object.fromEntries(offered.map(key => [key, true]))

export function withPrivilege(privileges: Privileges | undefined, key: PrivilegeKey, isHeld: boolean): Privileges {
  const {[key]: _, ...others} = privileges ?? {}
  return isHeld ? {...others, [key]: true} : others
}

/** All account types and groups, to be unticked one by one. Undefined where the app has none to limit. */
export function wholeAudience(accountTypes: string[], groups: string[]): AllowedAudience | undefined {
  const all = (keys: string[]) => Object.fromEntries(keys.map(key => [key, true]))
  return accountTypes.length + groups.length > 0 ? {accountTypes: all(accountTypes), groups: all(groups)} : undefined
}

/** Whoever is written to must be among the ticked account types, and in one of the ticked groups. */
export const reachesNobody = ({accountTypes, groups}: AllowedAudience) =>
  [accountTypes, groups].some(ticks => ticks && !Object.values(ticks).includes(true))
