import {Firebase} from '#/services/Firebase'
import {useRead} from './reading'

/** A picture that the app's makers uploaded; null when there is none. */
export const useAppPicture = (name: 'logo' | 'background' | 'navbar') =>
  useRead(() => Firebase.getMediaURLAsync(`${name}.png`).catch(() => null), [name]).value
