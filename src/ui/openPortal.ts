import type {Portal} from '#/core/records'
import type {Navigation, PortalParams, Routes} from '#/core/routes'
import {Database} from '#/services/Database'
import {prepareScreen} from './screenCode'

/** A built-in screen has a route of its own, the others share their kind's. */
const routeOf = ({navName, portalType}: Portal) => (portalType === 'native' ? navName : portalType)

export const preparePortalCode = (portal: Portal) => prepareScreen(routeOf(portal))

/** From the touch on: when the finger lifts, most of the way is done. */
export function preparePortal(portal: Portal) {
  preparePortalCode(portal)
  Database.readPortalAhead(portal.navName)
}

/** Opens a screen of the app. Its code and its content come side by side. */
export function openPortal(navigation: Navigation, portal: Portal, more: Partial<PortalParams> = {}) {
  const {navName, portalType, txtName, imgName, icon = imgName} = portal
  preparePortal(portal)
  // Stored names are route names.
  navigation.push(routeOf(portal) as 'dynamic', {navName, txtName, icon, portalType, ...more} as Routes['dynamic'])
}

/** News of a closed chat goes to those in it alone: whoever comes by it was one of them, and may be out by now. */
export const openFromNews = (navigation: Navigation, portal: Portal) =>
  openPortal(navigation, portal, {restrictedToFeedSubscribers: portal.restrictedToFeedSubscribers})
