import type {Portal} from '#/core/records'
import type {Navigation, PortalParams, Routes} from '#/core/routes'
import {Database} from '#/services/Database'
import {preloadScreen} from './screenPreloads'

/**
 * Name of the route that shows a screen. A built-in screen has a route of its own. The others share the route of their
 * type.
 */
const routeOf = ({navName, portalType}: Portal) => (portalType === 'native' ? navName : portalType)

export const preloadPortalCode = (portal: Portal) => preloadScreen(routeOf(portal))

/**
 * Preloads the code and content of a screen. Tiles call this when a finger touches them, so that most is loaded by the
 * time the finger lifts.
 */
export function preloadPortal(portal: Portal) {
  preloadPortalCode(portal)
  Database.prefetchPortal(portal.navName)
}

/** Opens a screen of the app. Its code and its content load in parallel. */
export function openPortal(navigation: Navigation, portal: Portal, extraParams: Partial<PortalParams> = {}) {
  const {navName, portalType, txtName, imgName, icon = imgName} = portal
  preloadPortal(portal)
  // TypeScript can't know that the stored type or name is the name of a route.
  navigation.push(
    routeOf(portal) as 'dynamic',
    {navName, txtName, icon, portalType, ...extraParams} as Routes['dynamic'],
  )
}

/**
 * Opens the feed that a message is about. Messages about a closed chat reach only people with access to it. So the
 * parameter `restrictedToFeedSubscribers` tells the chat's screen that the user has access, or had it when the message
 * was sent.
 */
export const openFeedOfMessage = (navigation: Navigation, portal: Portal) =>
  openPortal(navigation, portal, {restrictedToFeedSubscribers: portal.restrictedToFeedSubscribers})
