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

const pictures = {
  // Below 1 an iPhone writes the picture anew, without the place where it was taken.
  quality: 0.8,
  // iPhones keep theirs in a form that browsers don't show.
  preferredAssetRepresentationMode: UIImagePickerPreferredAssetRepresentationMode.Compatible,
}

/** What was taken or chosen, by its local address and size, or null when the member cancelled. */
export async function chooseMedia(kind: MediaType, takeNew: boolean) {
  const options = {mediaTypes: kind, allowsEditing: false, ...(kind === 'images' && pictures)}
  const {assets} = await (takeNew ? launchCameraAsync(options) : launchImageLibraryAsync(options))
  const [chosen] = assets ?? []
  return chosen ? {uri: chosen.uri, size: chosen.fileSize ?? 0} : null
}
