import {Firebase} from '#/services/Firebase'
import {useRead} from './reading'

/** The URL of an image that the app's admins uploaded. Undefined while it is loading, null if there is none. */
export const useAppPictureURL = (name: 'logo' | 'background' | 'navbar') =>
  useRead(() => Firebase.getMediaURLAsync(`${name}.png`).catch(() => null), [name]).value
