import {Linking} from 'react-native'
import {placeOf} from './examplePages'

/** Opens a URL in the browser or in the app that handles it. */
export const openAddress = (url: string) => void Linking.openURL(placeOf(url)).catch(() => {})

/** Opens a URL as soon as it is known. Rejects if `request` does. */
export const openAddressWhenKnown = async (request: Promise<string>) => openAddress(await request)
