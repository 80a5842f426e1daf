import {changedFields, joinRecords} from '#/core/changes'
import {hiddenScreenAccountTypeKey, isHiddenFromAll} from '#/core/portals'
import type {PortalMetadata} from '#/core/records'

const accessOf = ({allowedAccountTypes, restrictedToFeedSubscribers}: PortalMetadata) => ({
  allowedAccountTypes: allowedAccountTypes ?? null,
  restrictedToFeedSubscribers: restrictedToFeedSubscribers ?? null,
})

const hasOne = (types: Record<string, boolean>) => Object.values(types).includes(true)

type Listings = [shown: PortalMetadata, mine: PortalMetadata, theirs: PortalMetadata]

/** Joins two people's changes to who may see the screen: each account type as whoever changed it left it. */
function joinAccess(...[shown, mine, theirs]: Listings) {
  if (changedFields(accessOf(shown), accessOf(mine)).length === 0) return accessOf(theirs)
  const [before = {}, own = {}, stored = {}] = [shown, mine, theirs].map(
    listing => (!isHiddenFromAll(listing) && listing.allowedAccountTypes) || {},
  )
  if (![before, own, stored].every(hasOne)) return accessOf(mine)
  const joined = joinRecords(before, own, stored)
  // With no account type at all, everybody would see it.
  return accessOf({allowedAccountTypes: hasOne(joined) ? joined : {[hiddenScreenAccountTypeKey]: true}})
}

/** A screen's listing as others have left it meanwhile, with what was changed here. */
export const joinListings = (...[shown, mine, theirs]: Listings): PortalMetadata => ({
  ...joinRecords(shown, mine, theirs),
  ...joinAccess(shown, mine, theirs),
})
