import {useFonts} from 'expo-font'
import file from '#resources/fonts/tagline.ttf'

/** Font for the tagline "A Whole School Solution". It contains only these letters. Undefined until it is loaded. */
export function useTaglineFont() {
  const [isLoaded] = useFonts({'EB Garamond': file})
  return isLoaded ? 'EB Garamond' : undefined
}
