import {Linking} from 'react-native'
import {resolveExampleURL} from './exampleURL'

/**
 * Opens a URL in the browser or in the app that handles it. Does nothing if there is no such app. With the local
 * backend, links to example.org open a placeholder page.
 */
export const openExternalURL = (url: string) => void Linking.openURL(resolveExampleURL(url)).catch(() => {})

/** Opens a URL as soon as it is known. Rejects if `request` does. */
export const openExternalURLWhenKnown = async (request: Promise<string>) => openExternalURL(await request)
