import type {PrivilegeKey} from '#/core/adminPrivileges'
import type {AllowedAudience, Privileges} from '#/core/records'

/** Whoever may write to some members only doesn't hold all there is. */
export const holdsAll = (privileges: Privileges | undefined, offered: PrivilegeKey[]) =>
  offered.every(key => privileges?.[key] === true)

export const allOf = (offered: PrivilegeKey[]): Privileges => Object.fromEntries(offered.map(key => [key, true]))

export function withPrivilege(privileges: Privileges | undefined, key: PrivilegeKey, isHeld: boolean): Privileges {
  const {[key]: _, ...others} = privileges ?? {}
  return isHeld ? {...others, [key]: true} : others
}

type Named = Record<string, unknown> | null

/** Everybody there is now, to be narrowed down. Nothing where there is nobody to name: no limit can be kept then. */
export function wholeAudience(accountTypes: Named, groups: Named): AllowedAudience | undefined {
  const allIn = (named: Named) => Object.fromEntries(Object.keys(named ?? {}).map(key => [key, true]))
  const audience = {accountTypes: allIn(accountTypes), groups: allIn(groups)}
  return Object.keys({...accountTypes, ...groups}).length > 0 ? audience : undefined
}
