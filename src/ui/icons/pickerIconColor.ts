import {Rex} from '#/services/Rex'
import {palette} from '#/ui/palette'
import {blackOrWhiteOn} from '../readable'

/** The colour for icons on white: the app's background colour if that is dark, otherwise the colour of texts. */
export function pickerIconColor() {
  const color = Rex.getConfig()?.colors?.background
  return color && blackOrWhiteOn(color) === 'white' ? color : palette.textBody
}
