import {useFonts} from 'expo-font'
import file from '#resources/fonts/tagline.ttf'

/** The font family of "A Whole School Solution", whose letters are all it has. Nothing until it is there. */
export function useTaglineFont() {
  const [isLoaded] = useFonts({'EB Garamond': file})
  return isLoaded ? 'EB Garamond' : undefined
}
