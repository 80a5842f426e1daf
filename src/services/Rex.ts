import type {Portal} from '#/core/records'
import * as session from '#/core/session'
import {showAlert} from '#/device/alert'

/** State that many screens share while the app runs. */
export const Rex = {
  ...session,
  /**
   * Shows the new order of the home screen immediately, and saves the differences from the order that the member saw
   * (`shown`).
   */
  orderChanged(portals: Portal[], shown = session.getHomePortals()) {
    session.updateHome(portals)
    // Already loaded by the home screen. A static import would add it to the first screen.
    import('#/data/homePortals')
      .then(({arrangeUserPortals}) => arrangeUserPortals(shown, portals))
      .catch(() => showAlert('Uh oh! 😕', "We couldn't save your home screen. Please try again."))
  },
}
