import {localStorageGetItemAsync, localStorageSetItemAsync} from '#/device/localStorage'

async function ask() {
  if (await localStorageGetItemAsync('requestedAppStoreReview')) return
  const {isAvailableAsync, requestReview} = await import('expo-store-review')
  if (!(await isAvailableAsync())) return
  localStorageSetItemAsync('requestedAppStoreReview', 'true').catch(() => {})
  await requestReview()
}

/** Once per installation, as soon as the store can ask. */
export const requestAppStoreReviewIfNeverRequested = () => void ask().catch(() => {})
