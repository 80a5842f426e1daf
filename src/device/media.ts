import {
  getCameraPermissionsAsync,
  launchCameraAsync,
  launchImageLibraryAsync,
  type MediaType,
  requestCameraPermissionsAsync,
} from 'expo-image-picker'

export const cameraPermission = {
  granted: async () => (await getCameraPermissionsAsync()).granted,
  request: async () => (await requestCameraPermissionsAsync()).granted,
}

/** Local address of what was taken or chosen, or null when the member cancelled. */
export async function chooseMedia(kind: MediaType, takeNew: boolean) {
  const options = {mediaTypes: kind, allowsEditing: false, ...(kind === 'images' && {quality: 1})}
  const result = await (takeNew ? launchCameraAsync(options) : launchImageLibraryAsync(options))
  return result.assets?.[0]?.uri ?? null
}
