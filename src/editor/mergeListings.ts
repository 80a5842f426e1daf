import {hiddenScreenAccountTypeKey, isHiddenFromAll} from '#/core/portals'
import type {PortalMetadata} from '#/core/records'
import {changedFields, threeWayMerge} from '#/core/threeWayMerge'

const accessOf = ({allowedAccountTypes, restrictedToFeedSubscribers}: PortalMetadata) => ({
  allowedAccountTypes: allowedAccountTypes ?? null,
  restrictedToFeedSubscribers: restrictedToFeedSubscribers ?? null,
})

const hasOne = (types: Record<string, boolean>) => Object.values(types).includes(true)

type Listings = [before: PortalMetadata, mine: PortalMetadata, theirs: PortalMetadata]

/**
 * Merges two users' changes to who may see the screen. For each account type, the value of whoever changed it is kept.
 */
function mergeAccess(...[before, mine, theirs]: Listings) {
  if (changedFields(accessOf(before), accessOf(mine)).length === 0) return accessOf(theirs)
  const [oldTypes = {}, ownTypes = {}, otherTypes = {}] = [before, mine, theirs].map(
    listing => (!isHiddenFromAll(listing) && listing.allowedAccountTypes) || {},
  )
  if (![oldTypes, ownTypes, otherTypes].every(hasOne)) return accessOf(mine)
  const merged = threeWayMerge(oldTypes, ownTypes, otherTypes)
  // Without any account type, everybody would see the screen.
  return accessOf({allowedAccountTypes: hasOne(merged) ? merged : {[hiddenScreenAccountTypeKey]: true}})
}

/** Three-way merge of a screen's metadata. */
export const mergeListings = (...[before, mine, theirs]: Listings): PortalMetadata => ({
  ...threeWayMerge(before, mine, theirs),
  ...mergeAccess(before, mine, theirs),
})
