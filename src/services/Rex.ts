import type {Portal} from '#/core/records'
import * as session from '#/core/session'
import {setUserPortals} from '#/data/homePortals'

/** What many screens share while the process lives. */
export const Rex = {
  ...session,
  /** Shows the new home order at once and saves it. */
  orderChanged(portals: Portal[]) {
    session.updateHome(portals)
    void setUserPortals(portals)
  },
}
