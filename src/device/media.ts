import {
  getCameraPermissionsAsync,
  launchCameraAsync,
  launchImageLibraryAsync,
  type MediaType,
  requestCameraPermissionsAsync,
  UIImagePickerPreferredAssetRepresentationMode,
} from 'expo-image-picker'

export const cameraPermission = {
  granted: async () => (await getCameraPermissionsAsync()).granted,
  request: async () => (await requestCameraPermissionsAsync()).granted,
}

/** What was taken or chosen, by its local address and size, or null when the member cancelled. */
export async function chooseMedia(kind: MediaType, takeNew: boolean) {
  const options = {
    mediaTypes: kind,
    allowsEditing: false,
    // iPhones keep pictures and films in forms that many browsers don't show.
    preferredAssetRepresentationMode: UIImagePickerPreferredAssetRepresentationMode.Compatible,
    ...(kind === 'images' && {quality: 0.8}),
  }
  const {assets} = await (takeNew ? launchCameraAsync(options) : launchImageLibraryAsync(options))
  const [chosen] = assets ?? []
  return chosen ? {uri: chosen.uri, size: chosen.fileSize ?? 0} : null
}
