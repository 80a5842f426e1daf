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

/**
 * Whether all devices can show the picture. Phones convert it, whereas browsers return any format, also HEIC and SVG.
 * The width is 0 if the browser can't read the file.
 */
const isWidelySupported = ({width, mimeType = ''}: {width: number; mimeType?: string}) =>
  !inBrowser || (width > 0 && !/hei[cf]|svg/.test(mimeType))

/** Lets the member take or choose a file. Returns its local URI and size, or null if the member cancels. */
export async function chooseMedia(kind: MediaType, withCamera: boolean) {
  const options = {
    mediaTypes: kind,
    allowsEditing: false,
    // iPhones store pictures and videos in formats that many browsers can't show.
    preferredAssetRepresentationMode: UIImagePickerPreferredAssetRepresentationMode.Compatible,
    ...(kind === 'images' && {quality: 0.8}),
  }
  const {assets} = await (withCamera ? launchCameraAsync(options) : launchImageLibraryAsync(options)).catch(error => {
    // In browsers, the picker rejects files of unknown types. They get the width 0, like other unreadable files.
    if (inBrowser) return {assets: [{uri: '', width: 0, fileSize: 0}]}
    throw error
  })
  const [file] = assets ?? []
  return file ? {uri: file.uri, size: file.fileSize ?? 0, isWidelySupported: isWidelySupported(file)} : null
}
