import type {Portal} from '#/core/records'
import type {Navigation, PortalParams, Routes} from '#/core/routes'
import {Database} from '#/services/Database'
import {preloadScreen} from './screenPreloads'

/** A built-in screen has a route of its own. The others share the route of their type. */
const routeOf = ({navName, portalType}: Portal) => (portalType === 'native' ? navName : portalType)

export const preloadPortalCode = (portal: Portal) => preloadScreen(routeOf(portal))

/** Called when a finger touches a tile, so that most of the screen is loaded by the time it lifts. */
export function preloadPortal(portal: Portal) {
  preloadPortalCode(portal)
  Database.prefetchPortal(portal.navName)
}

/** Opens a screen of the app. Its code and its content load in parallel. */
export function openPortal(navigation: Navigation, portal: Portal, extraParams: Partial<PortalParams> = {}) {
  const {navName, portalType, txtName, imgName, icon = imgName} = portal
  preloadPortal(portal)
  // Names and types of stored screens are route names.
  navigation.push(
    routeOf(portal) as 'dynamic',
    {navName, txtName, icon, portalType, ...extraParams} as Routes['dynamic'],
  )
}

/**
 * For messages about a feed. Messages of a closed group chat reach its members, and the screen tells those who have
 * left it.
 */
export const openFromNews = (navigation: Navigation, portal: Portal) =>
  openPortal(navigation, portal, {restrictedToFeedSubscribers: portal.restrictedToFeedSubscribers})
