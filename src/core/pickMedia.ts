import {showAlert} from '#/device/alert'
import {alertRequestPermissions} from './permissions'
import {clearPlace} from './photoPlace'

type Options = {takeNew?: boolean; type?: 'image' | 'video'}

const largest = 200_000_000

/**
 * Rejects without camera permission, which stands for the library too. Never settles when the member cancels or chooses
 * what can't be used, which they are told.
 */
export async function pickMedia({takeNew = false, type = 'image'}: Options = {}): Promise<string> {
  const {cameraPermission, chooseMedia} = await import('#/device/media')
  const granted =
    (await cameraPermission.granted()) ||
    ((await alertRequestPermissions(
      'This app needs to accesses your camera & media to enable uploading pictures & videos to the app for others to see.',
    )) &&
      (await cameraPermission.request()))
  if (!granted) throw undefined
  const chosen = await chooseMedia(type === 'image' ? 'images' : 'videos', takeNew)
  if (chosen && type === 'image' && !chosen.isForAll) {
    showAlert(
      "This picture can't be shown",
      'Many phones and browsers show no pictures of this kind, such as SVG drawings and the HEIC photos of iPhones. Please choose a JPEG or PNG.',
    )
  } else if (chosen && chosen.size <= largest) {
    return type === 'image' ? withoutPlace(chosen.uri) : chosen.uri
  } else if (chosen) {
    showAlert(
      'This file is too large',
      'Please choose one of less than 200 MB. Longer videos can be put on YouTube or Vimeo and added by their link.',
    )
  }
  return new Promise(() => {})
}

async function withoutPlace(photo: string) {
  try {
    const {changeFile} = await import('#/device/changeFile')
    return await changeFile(photo, clearPlace)
  } catch {
    return photo
  }
}
