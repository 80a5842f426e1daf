import {showAlert} from '#/device/alert'
import {removeLocation} from './exif'
import {alertRequestPermissions} from './permissions'

type Options = {takeNew?: boolean; type?: 'image' | 'video'}

const maxBytes = 200_000_000

/**
 * Lets the member choose a picture or video, or take one, and resolves to its URI. In other cases:
 * - Without camera permission, which is also required for the library, the promise rejects.
 * - If the member cancels, it never settles.
 * - If the file can't be used, an alert says why, and the promise never settles.
 */
export async function pickMedia({takeNew = false, type = 'image'}: Options = {}): Promise<string> {
  const {cameraPermission, chooseMedia} = await import('#/device/media')
  const isGranted =
    (await cameraPermission.granted()) ||
    ((await alertRequestPermissions(
      'This app needs to accesses your camera & media to enable uploading pictures & videos to the app for others to see.',
    )) &&
      (await cameraPermission.request()))
  // Rejects without a message, since callers explain the missing permission themselves.
  if (!isGranted) throw undefined
  const file = await chooseMedia(type === 'image' ? 'images' : 'videos', takeNew)
  if (file && type === 'image' && !file.isWidelySupported) {
    showAlert(
      "This picture can't be shown",
      'Many phones and browsers show no pictures of this kind, such as SVG drawings and the HEIC photos of iPhones. Please choose a JPEG or PNG.',
    )
  } else if (file && file.size <= maxBytes) {
    return type === 'image' ? withoutLocation(file.uri) : file.uri
  } else if (file) {
    showAlert(
      'This file is too large',
      'Please choose one of less than 200 MB. Longer videos can be put on YouTube or Vimeo and added by their link.',
    )
  }
  return new Promise(() => {})
}

async function withoutLocation(photo: string) {
  try {
    const {changeFile} = await import('#/device/changeFile')
    return await changeFile(photo, removeLocation)
  } catch {
    // The photo is used anyway if its file can't be changed.
    return photo
  }
}
