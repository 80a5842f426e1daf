import type {Portal} from '#/core/records'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'

export type HomeOwner = {
  /** False where somebody arranges a home screen that isn't their own: they only report the list. */
  updateUserPortals?: boolean
  onOrderChanged?: (portals: Portal[]) => void
  checkRefresh?: () => void
}

/** Takes over a new arrangement. An empty home screen is never kept: the last tile comes back. */
export function arrangeHome(
  portals: Portal[],
  {updateUserPortals = true, onOrderChanged, checkRefresh}: HomeOwner = {},
) {
  if (!updateUserPortals) {
    if (portals.length > 0) onOrderChanged?.(portals)
    return
  }
  Database.userCustomizedHomeScreen().catch(() => {})
  if (portals.length > 0) Rex.orderChanged(portals)
  checkRefresh?.()
}
