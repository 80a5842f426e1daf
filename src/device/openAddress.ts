import {Linking} from 'react-native'

/** Hands an address to the browser, or to the app that such addresses belong to. */
export const openAddress = (address: string) => void Linking.openURL(address).catch(() => {})

/** The same for an address that is still on its way. Rejects as the promise does. */
export const openAddressWhenKnown = async (coming: Promise<string>) => openAddress(await coming)
