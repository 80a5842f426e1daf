import type {Portal} from '#/core/records'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'

export type HomeOptions = {
  /** False for a home screen that isn't the member's own: changes are only reported to `onOrderChanged`. */
  updateUserPortals?: boolean
  onOrderChanged?: (portals: Portal[], previous: Portal[]) => void
  /** Reloads the home screen. */
  checkRefresh?: () => void
}

/** Saves a new arrangement of home screen tiles. An empty one is ignored, so the last tile can't be removed. */
export function arrangeHome(
  previous: Portal[],
  portals: Portal[],
  {updateUserPortals = true, onOrderChanged, checkRefresh}: HomeOptions = {},
) {
  if (!updateUserPortals) {
    if (portals.length > 0) onOrderChanged?.(portals, previous)
    return
  }
  // From now on, this home screen no longer follows the app's default.
  Database.userCustomizedHomeScreen().catch(() => {})
  // `orderChanged` saves the arrangement, by storing its differences to `previous`.
  if (portals.length > 0) Rex.orderChanged(portals, previous)
  checkRefresh?.()
}
