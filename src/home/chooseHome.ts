import {filterAllowedPortals} from '#/core/portals'
import type {Member, Portal, Tasks} from '#/core/records'

type HomeData = {
  tasks: Tasks | null
  settings: Member['homeScreenSettings'] | null
  /** The default screens of the member's account type. */
  defaults: Portal[]
  /** The `navName`s of feeds that the member may not see. Admins who may edit all screens see all feeds. */
  hiddenFeeds: string[]
}

/** Leaves out hidden feeds, and screens that the member's account type may not see. */
export const visiblePortals = (portals: Portal[], hiddenFeeds: string[]) =>
  filterAllowedPortals(portals).filter(({navName}) => !hiddenFeeds.includes(navName))

/** Returns the default screens, or null if the member's own arrangement is shown. */
export function defaultHome({tasks, settings, defaults, hiddenFeeds}: HomeData) {
  const hasOwnArrangement = tasks?.done?.customizeHomeScreen && !settings?.useDefaultPortalsForHomeScreen
  const portals = visiblePortals(defaults, hiddenFeeds)
  return hasOwnArrangement || portals.length === 0 ? null : portals
}
