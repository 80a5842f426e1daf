import type {Push} from './push'

/** Browsers have pushes of another kind, which nobody sends. */
export const readPushPermission = async () => ({status: 'unavailable', canAskAgain: false})
export const askForPushPermission = async () => 'unavailable'
export const fetchPushToken = async () => ''
export async function listenToOpenedPushes(_tell: (push: Push) => void) {}
