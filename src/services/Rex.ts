import type {Portal} from '#/core/records'
import * as session from '#/core/session'
import {showAlert} from '#/device/alert'

/** What many screens share while the process lives. */
export const Rex = {
  ...session,
  /** Shows the new home order at once and saves what differs from the one that the member saw. */
  orderChanged(portals: Portal[], shown = session.getHomePortals()) {
    session.updateHome(portals)
    // It came with the home screen: the first screen does without it.
    import('#/data/homePortals')
      .then(({arrangeUserPortals}) => arrangeUserPortals(shown, portals))
      .catch(() => showAlert('Uh oh! 😕', "We couldn't save your home screen. Please try again."))
  },
}
