import {Linking} from 'react-native'

/** Hands an address to the browser, or to the app that such addresses belong to. */
export const openAddress = (address: string) => void Linking.openURL(address).catch(() => {})
