import type {PortalMetadata} from './records'
import {getConfig, getSessionMemory, getUserType} from './session'

/** No account type has this key: a screen allowed to it alone is hidden from all. */
export const hiddenScreenAccountTypeKey = 'ThisScreenIsHiddenFromAllAccountTypes'

export function isHiddenFromAll({allowedAccountTypes}: PortalMetadata) {
  const types = allowedAccountTypes ?? {}
  return Object.keys(types).length === 1 && types[hiddenScreenAccountTypeKey] === true
}

/** What a member may see; given an account type, what new members of that type get to see. */
export function filterPortals<Listed extends PortalMetadata>(portals: Listed[], accountType?: string | null) {
  const offered = accountType ? portals.filter(portal => !portal.restrictedToFeedSubscribers) : portals
  if (!getConfig()?.granularSecurityEnabled) return [...offered]
  const type = accountType || getUserType()
  return offered.filter(({allowedAccountTypes}) => !allowedAccountTypes || !type || allowedAccountTypes[type] === true)
}

/** Whether only other account types have this screen. What is hidden from all is for whoever has a link to it. */
export const isForOthers = (portal: PortalMetadata) => filterPortals([portal]).length === 0 && !isHiddenFromAll(portal)

/** A screen's content as it is stored: without the marks that blocks carry while they are edited. */
export function cleanPortalContent<Content extends object>(content: Content): Content {
  if (!('content' in content && Array.isArray(content.content))) return content
  const blocks: Record<string, unknown>[] = content.content
  return {...content, content: blocks.map(({key, justCreated, dataSourceID, ...block}) => block)}
}

/** Whether the member may arrange their home screen. Some apps leave that to those who arrange everybody's. */
export const mayArrangeHome = (privileges = getSessionMemory('adminPrivileges') ?? []) =>
  !getConfig()?.portalsConfigCustomizationDisabled || privileges.includes('EditDefaultPortals')
