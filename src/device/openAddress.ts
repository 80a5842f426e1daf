import {Linking} from 'react-native'

/** Hands an address to the browser, or to the app that such addresses belong to. */
export const openAddress = (address: string) => void Linking.openURL(address).catch(() => {})

/** Opens an address once it has arrived. Rejects if `coming` does. */
export const openAddressWhenKnown = async (coming: Promise<string>) => openAddress(await coming)
