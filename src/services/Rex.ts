import type {Portal} from '#/core/records'
import * as session from '#/core/session'
import {setUserPortals} from '#/data/homePortals'
import {showAlert} from '#/device/alert'

/** What many screens share while the process lives. */
export const Rex = {
  ...session,
  /** Shows the new home order at once and saves it. */
  orderChanged(portals: Portal[]) {
    session.updateHome(portals)
    setUserPortals(portals).catch(() => showAlert('Uh oh! 😕', "We couldn't save your home screen. Please try again."))
  },
}
