import type {Push} from './push'

/** Push notifications for browsers aren't supported. */
export const readPushPermission = async () => ({status: 'unavailable', canAskAgain: false})
export const askForPushPermission = async () => 'unavailable'
export const fetchPushToken = async () => ''
export async function listenToOpenedPushes(_onOpen: (push: Push) => void) {}
