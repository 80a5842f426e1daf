import {Linking} from 'react-native'
import type {Portal} from '#/core/records'
import type {Navigation} from '#/core/routes'
import {openPortal} from '#/ui/openPortal'

/** The screen that an address asks for, if it is one of these. */
export function askedScreen(address: string, portals: Portal[]) {
  if (!URL.canParse(address)) return
  const {protocol, host, pathname, searchParams} = new URL(address)
  // "vantilo://screen?…" has no path: there the word stands where a web address has its host.
  const path = /^https?:$/.test(protocol) ? pathname : host + pathname
  if (path.replaceAll('/', '') !== 'screen') return
  const [type, name] = [searchParams.get('type'), searchParams.get('navName')]
  return portals.find(({navName, portalType}) => navName === name && portalType === type)
}

let isFollowed = false

/** Links into the app open once, and only what the member finds on the home screen too. */
export async function followOpeningAddress(navigation: Navigation, portals: Portal[]) {
  if (isFollowed) return
  isFollowed = true
  const address = await Linking.getInitialURL()
  const asked = address && askedScreen(address, portals)
  if (!asked) return
  const {navName, portalType} = asked
  openPortal(navigation, {navName, portalType, txtName: `${portalType}: ${navName}`})
}
