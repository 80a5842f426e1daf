import {localStorageGetItemAsync, localStorageSetItemAsync} from '#/device/localStorage'

/** Only once per installation, and only if the device supports it: browsers don't. */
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
