import type {Portal} from '#/core/records'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'

export type HomeOwner = {
  /** False for a home screen that isn't the member's own: changes are only reported to `onOrderChanged`. */
  updateUserPortals?: boolean
  onOrderChanged?: (portals: Portal[], shown: Portal[]) => void
  checkRefresh?: () => void
}

/** Applies a new arrangement of the tiles in `shown`. An empty one is ignored, so the last tile can't be removed. */
export function arrangeHome(
  shown: Portal[],
  portals: Portal[],
  {updateUserPortals = true, onOrderChanged, checkRefresh}: HomeOwner = {},
) {
  if (!updateUserPortals) {
    if (portals.length > 0) onOrderChanged?.(portals, shown)
    return
  }
  Database.userCustomizedHomeScreen().catch(() => {})
  if (portals.length > 0) Rex.orderChanged(portals, shown)
  checkRefresh?.()
}
