import type {Portal} from '#/core/records'
import * as session from '#/core/session'
import {showAlert} from '#/device/alert'

/** State that many screens share while the program runs. */
export const Rex = {
  ...session,
  /**
   * Sets a new order of the home screen, which shows it at its next refresh, even if it isn't stored yet. Stores only
   * the differences to `base`, the order that the member saw.
   */
  orderChanged(portals: Portal[], base = session.getHomePortals()) {
    session.updateHome(portals)
    // Imported on demand, so that the first screen can open without this code. The import takes no time here, since the
    // home screen has loaded the code already.
    import('#/data/homePortals')
      .then(({arrangeUserPortals}) => arrangeUserPortals(base, portals))
      .catch(() => showAlert('Uh oh! 😕', "We couldn't save your home screen. Please try again."))
  },
}
