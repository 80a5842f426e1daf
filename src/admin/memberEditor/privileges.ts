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

type Named = Record<string, unknown> | null

/** All account types and groups, to be unticked one by one. Undefined where the app has none to limit. */
export function wholeAudience(accountTypes: Named, groups: Named): AllowedAudience | undefined {
  const allIn = (named: Named) => Object.fromEntries(Object.keys(named ?? {}).map(key => [key, true]))
  const audience = {accountTypes: allIn(accountTypes), groups: allIn(groups)}
  return Object.keys({...accountTypes, ...groups}).length > 0 ? audience : undefined
}

/** Whoever is written to must be among the ticked account types, and in one of the ticked groups. */
export const reachesNobody = ({accountTypes, groups}: AllowedAudience) =>
  [accountTypes, groups].some(ticks => ticks && !Object.values(ticks).includes(true))
