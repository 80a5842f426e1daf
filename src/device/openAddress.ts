import {Linking} from 'react-native'
import {placeOf} from './examplePages'

/** Hands an address to the browser, or to the app that such addresses belong to. */
export const openAddress = (address: string) => void Linking.openURL(placeOf(address)).catch(() => {})

/** Opens an address once it has arrived. Rejects if `coming` does. */
export const openAddressWhenKnown = async (coming: Promise<string>) => openAddress(await coming)
