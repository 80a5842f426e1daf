import {filterPortals} from '#/core/portals'
import type {Member, Portal, Tasks} from '#/core/records'

type Known = {
  tasks: Tasks | null
  settings: Member['homeScreenSettings'] | null
  /** What members of this account type start with. */
  defaults: Portal[]
  /** Feeds that the member hasn't subscribed to and may not see. */
  hiddenFeeds: string[]
}

export const visiblePortals = (portals: Portal[], hiddenFeeds: string[]) =>
  filterPortals(portals).filter(({navName}) => !hiddenFeeds.includes(navName))

/** The default screens, or null where the member's own arrangement is shown. */
export function defaultHome({tasks, settings, defaults, hiddenFeeds}: Known) {
  const keepsOwn = tasks?.done?.customizeHomeScreen && !settings?.useDefaultPortalsForHomeScreen
  const portals = visiblePortals(defaults, hiddenFeeds)
  return keepsOwn || portals.length === 0 ? null : portals
}
