import {filterPortals} from '#/core/portals'
import type {Member, Portal, Tasks} from '#/core/records'

type HomeData = {
  tasks: Tasks | null
  settings: Member['homeScreenSettings'] | null
  /** The default screens of the member's account type. */
  defaults: Portal[]
  /** Feeds that the member doesn't follow and may not see. */
  hiddenFeeds: string[]
}

/** Leaves out hidden feeds, and screens that this account type may not see. */
export const visiblePortals = (portals: Portal[], hiddenFeeds: string[]) =>
  filterPortals(portals).filter(({navName}) => !hiddenFeeds.includes(navName))

/** Returns the default screens, or null if the member's own arrangement is shown. */
export function defaultHome({tasks, settings, defaults, hiddenFeeds}: HomeData) {
  const hasOwnArrangement = tasks?.done?.customizeHomeScreen && !settings?.useDefaultPortalsForHomeScreen
  const portals = visiblePortals(defaults, hiddenFeeds)
  return hasOwnArrangement || portals.length === 0 ? null : portals
}
