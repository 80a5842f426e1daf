import {localStorageGetItemAsync, localStorageSetItemAsync} from '#/device/localStorage'

/** Once per installation, and only where the store can ask: a browser has none. */
export async function mayAskForAppStoreReview() {
  if (await localStorageGetItemAsync('requestedAppStoreReview')) return false
  return (await import('expo-store-review')).isAvailableAsync()
}

async function ask() {
  if (!(await mayAskForAppStoreReview())) return
  localStorageSetItemAsync('requestedAppStoreReview', 'true').catch(() => {})
  await (await import('expo-store-review')).requestReview()
}

export const requestAppStoreReviewIfNeverRequested = () => void ask().catch(() => {})
