import type {Portal} from '#/core/records'
import type {Navigation, PortalParams, Routes} from '#/core/routes'
import {Database} from '#/services/Database'
import {prepareScreen} from './screenCode'

/** A built-in screen has a route of its own, the others share their kind's. */
const routeOf = ({navName, portalType}: Portal) => (portalType === 'native' ? navName : portalType)

export const preparePortalCode = (portal: Portal) => prepareScreen(routeOf(portal))

/** Called when a finger touches a tile, so that most is loaded by the time it lifts. */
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

/** For messages about a feed. Those of a closed chat reach its members, and the screen tells who isn't one any more. */
export const openFromNews = (navigation: Navigation, portal: Portal) =>
  openPortal(navigation, portal, {restrictedToFeedSubscribers: portal.restrictedToFeedSubscribers})
