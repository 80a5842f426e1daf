import {alertRequestPermissions} from './permissions'

type Options = {takeNew?: boolean; type?: 'image' | 'video'}

/** Rejects without camera permission, which stands for the library too. Never settles when the member cancels. */
export async function pickMedia({takeNew = false, type = 'image'}: Options = {}): Promise<string> {
  const {cameraPermission, chooseMedia} = await import('#/device/media')
  const granted =
    (await cameraPermission.granted()) ||
    ((await alertRequestPermissions(
      'This app needs to accesses your camera & media to enable uploading pictures & videos to the app for others to see.',
    )) &&
      (await cameraPermission.request()))
  if (!granted) throw undefined
  const address = await chooseMedia(type === 'image' ? 'images' : 'videos', takeNew)
  return address ?? new Promise(() => {})
}
