import {Linking} from 'react-native'
import type {Portal} from '#/core/records'
import type {Navigation} from '#/core/routes'
import {openPortal} from '#/ui/openPortal'

/** Returns the screen that a URL opens, if it is one of `portals`. */
export function portalInLink(url: string, portals: Portal[]) {
  if (!URL.canParse(url)) return
  const {protocol, host, pathname, searchParams} = new URL(url)
  // `vantilo://screen?…` has no path: "screen" is its host.
  const path = /^https?:$/.test(protocol) ? pathname : host + pathname
  if (path.replaceAll('/', '') !== 'screen') return
  const [type, name] = [searchParams.get('type'), searchParams.get('navName')]
  return portals.find(({navName, portalType}) => navName === name && portalType === type)
}

let hasOpenedLink = false

/**
 * Opens the screen in the link that started the app, if it is one of `portals`. Works only once, since the link stays
 * the same when the home screen of another app opens.
 */
export async function openInitialDeepLink(navigation: Navigation, portals: Portal[]) {
  if (hasOpenedLink) return
  hasOpenedLink = true
  const url = await Linking.getInitialURL()
  const portal = url && portalInLink(url, portals)
  if (!portal) return
  const {navName, portalType} = portal
  openPortal(navigation, {navName, portalType, txtName: `${portalType}: ${navName}`})
}
