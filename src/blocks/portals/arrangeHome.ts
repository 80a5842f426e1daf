import type {Portal} from '#/core/records'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'

export type HomeOwner = {
  /** False where somebody arranges a home screen that isn't their own: they only report the list. */
  updateUserPortals?: boolean
  onOrderChanged?: (portals: Portal[], shown: Portal[]) => void
  checkRefresh?: () => void
}

/** Applies a new arrangement of the tiles in `shown`. A home screen is never left empty: the last tile comes back. */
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
