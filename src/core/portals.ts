import type {PortalMetadata} from './records'
import {getConfig, getSessionMemory, getUserType} from './session'

/** Not a real account type. A screen that allows only this key is hidden from everybody. */
export const accountTypeOfNobody = 'ThisScreenIsHiddenFromAllAccountTypes'

export function isHiddenFromAll({allowedAccountTypes}: PortalMetadata) {
  const types = allowedAccountTypes ?? {}
  return Object.keys(types).length === 1 && types[accountTypeOfNobody] === true
}

/**
 * Returns the screens that a member may see:
 * - Without `accountType`, this is the signed-in member. The result includes all feeds that only subscribers see. The
 *   home screen then omits those that the member doesn't subscribe to: see `fetchHiddenFeedNavNames`.
 * - With `accountType`, this is a new member of that type. The result omits all feeds that only subscribers see, since
 *   new members don't subscribe to any.
 *
 * Account types restrict screens only in apps with the setting `granularSecurityEnabled`.
 */
export function filterAllowedPortals<AnyPortal extends PortalMetadata>(
  portals: AnyPortal[],
  accountType?: string | null,
) {
  const candidates = accountType ? portals.filter(portal => !portal.restrictedToFeedSubscribers) : portals
  if (!getConfig()?.granularSecurityEnabled) return [...candidates]
  const type = accountType || getUserType()
  return candidates.filter(
    ({allowedAccountTypes}) => !allowedAccountTypes || !type || allowedAccountTypes[type] === true,
  )
}

/**
 * Whether only other account types may see this screen. False for screens that are hidden from everybody: links on
 * other screens may still open these.
 */
export const isForOtherAccountTypes = (portal: PortalMetadata) =>
  filterAllowedPortals([portal]).length === 0 && !isHiddenFromAll(portal)

/** Prepares a screen's content for storing: removes fields that blocks have only while they are edited. */
export function withoutEditorFields<Content extends object>(content: Content): Content {
  if (!('content' in content && Array.isArray(content.content))) return content
  const blocks: Record<string, unknown>[] = content.content
  return {...content, content: blocks.map(({key, justCreated, dataSourceID, ...block}) => block)}
}

/**
 * Whether members may arrange their own home screen. Some apps allow that only to admins of the default home screen.
 */
export const mayArrangeHome = (privileges = getSessionMemory('adminPrivileges') ?? []) =>
  !getConfig()?.portalsConfigCustomizationDisabled || privileges.includes('EditDefaultPortals')
