import {changedFields, joinRecords} from '#/core/changes'
import {hiddenScreenAccountTypeKey, isHiddenFromAll} from '#/core/portals'
import type {PortalMetadata} from '#/core/records'

const accessOf = ({allowedAccountTypes, restrictedToFeedSubscribers}: PortalMetadata) => ({
  allowedAccountTypes: allowedAccountTypes ?? null,
  restrictedToFeedSubscribers: restrictedToFeedSubscribers ?? null,
})

const hasOne = (types: Record<string, boolean>) => Object.values(types).includes(true)

type Listings = [shown: PortalMetadata, mine: PortalMetadata, theirs: PortalMetadata]

/**
 * Merges two users' changes to who may see the screen. For each account type, the value of whoever changed it is kept.
 */
function joinAccess(...[shown, mine, theirs]: Listings) {
  if (changedFields(accessOf(shown), accessOf(mine)).length === 0) return accessOf(theirs)
  const [before = {}, own = {}, stored = {}] = [shown, mine, theirs].map(
    listing => (!isHiddenFromAll(listing) && listing.allowedAccountTypes) || {},
  )
  if (![before, own, stored].every(hasOne)) return accessOf(mine)
  const joined = joinRecords(before, own, stored)
  // Without any account type, everybody would see the screen.
  return accessOf({allowedAccountTypes: hasOne(joined) ? joined : {[hiddenScreenAccountTypeKey]: true}})
}

/** Three-way merge of a screen's metadata. */
export const joinListings = (...[shown, mine, theirs]: Listings): PortalMetadata => ({
  ...joinRecords(shown, mine, theirs),
  ...joinAccess(shown, mine, theirs),
})
