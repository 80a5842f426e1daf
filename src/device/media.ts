import {
  getCameraPermissionsAsync,
  launchCameraAsync,
  launchImageLibraryAsync,
  type MediaType,
  requestCameraPermissionsAsync,
  UIImagePickerPreferredAssetRepresentationMode,
} from 'expo-image-picker'
import {Platform} from 'react-native'

export const cameraPermission = {
  granted: async () => (await getCameraPermissionsAsync()).granted,
  request: async () => (await requestCameraPermissionsAsync()).granted,
}

const inBrowser = Platform.OS === 'web'

/** Whether everybody can see it. Phones convert their pictures; browsers hand out any, also HEIC and SVG. */
const isForAll = ({width, mimeType = ''}: {width: number; mimeType?: string}) =>
  !inBrowser || (width > 0 && !/hei[cf]|svg/.test(mimeType))

/** What was taken or chosen, by its local address and size, or null when the member cancelled. */
export async function chooseMedia(kind: MediaType, takeNew: boolean) {
  const options = {
    mediaTypes: kind,
    allowsEditing: false,
    // iPhones keep pictures and films in forms that many browsers don't show.
    preferredAssetRepresentationMode: UIImagePickerPreferredAssetRepresentationMode.Compatible,
    ...(kind === 'images' && {quality: 0.8}),
  }
  const {assets} = await (takeNew ? launchCameraAsync(options) : launchImageLibraryAsync(options)).catch(error => {
    // Browsers reject files of unknown types: the caller then says that this one can't be used.
    if (inBrowser) return {assets: [{uri: '', width: 0, fileSize: 0}]}
    throw error
  })
  const [chosen] = assets ?? []
  return chosen ? {uri: chosen.uri, size: chosen.fileSize ?? 0, isForAll: isForAll(chosen)} : null
}
