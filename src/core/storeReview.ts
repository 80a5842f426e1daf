import {localStorageGetItemAsync, localStorageSetItemAsync} from '#/device/localStorage'

/**
 * Whether the app may ask for a review in the app store: only once per installation, and only on devices that support
 * it. Browsers don't.
 */
export async function mayAskForAppStoreReview() {
  if (await localStorageGetItemAsync('requestedAppStoreReview')) return false
  return (await import('expo-store-review')).isAvailableAsync()
}

async function requestReview() {
  if (!(await mayAskForAppStoreReview())) return
  localStorageSetItemAsync('requestedAppStoreReview', 'true').catch(() => {})
  await (await import('expo-store-review')).requestReview()
}

export const requestAppStoreReviewIfNeverRequested = () => void requestReview().catch(() => {})
