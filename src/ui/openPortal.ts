import type {Portal} from '#/core/records'
import type {Navigation, PortalParams, Routes} from '#/core/routes'

/** Opens a screen of the app: a built-in one has a route of its own, the others share their kind's. */
export function openPortal(
  navigation: Navigation,
  {navName, portalType, txtName, imgName, icon = imgName}: Portal,
  more: Partial<PortalParams> = {},
) {
  const route = portalType === 'native' ? navName : portalType
  // Stored names are route names.
  navigation.push(route as 'dynamic', {navName, txtName, icon, portalType, ...more} as Routes['dynamic'])
}
