import {useFonts} from 'expo-font'
import file from '#resources/fonts/tagline.ttf'

/** The font of the tagline "A Whole School Solution", which holds only its letters. Undefined until it is loaded. */
export function useTaglineFont() {
  const [isLoaded] = useFonts({'EB Garamond': file})
  return isLoaded ? 'EB Garamond' : undefined
}
