import {accountTypeOfNobody, isHiddenFromAll} from '#/core/portals'
import type {PortalMetadata} from '#/core/records'
import {changedFields, threeWayMerge} from '#/core/threeWayMerge'

const accessOf = ({allowedAccountTypes, restrictedToFeedSubscribers}: PortalMetadata) => ({
  allowedAccountTypes: allowedAccountTypes ?? null,
  restrictedToFeedSubscribers: restrictedToFeedSubscribers ?? null,
})

const allowsAny = (types: Record<string, boolean>) => Object.values(types).includes(true)

type Versions = [before: PortalMetadata, mine: PortalMetadata, theirs: PortalMetadata]

/** Merges two users' changes to who may see the screen. */
function mergeAccess(...[before, mine, theirs]: Versions) {
  if (changedFields(accessOf(before), accessOf(mine)).length === 0) return accessOf(theirs)
  const [oldTypes = {}, ownTypes = {}, otherTypes = {}] = [before, mine, theirs].map(
    metadata => (!isHiddenFromAll(metadata) && metadata.allowedAccountTypes) || {},
  )
  // Only lists of account types can be merged. If one of the versions has another kind of access, such as "everybody"
  // or "hidden", this user's choice is stored.
  if (![oldTypes, ownTypes, otherTypes].every(allowsAny)) return accessOf(mine)
  const merged = threeWayMerge(oldTypes, ownTypes, otherTypes)
  // If no account type is left, the screen is hidden: an empty list would show it to everybody.
  return accessOf({allowedAccountTypes: allowsAny(merged) ? merged : {[accountTypeOfNobody]: true}})
}

/** Three-way merge of a screen's metadata. */
export const mergeMetadata = (...[before, mine, theirs]: Versions): PortalMetadata => ({
  ...threeWayMerge(before, mine, theirs),
  ...mergeAccess(before, mine, theirs),
})
