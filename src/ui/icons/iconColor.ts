import {Rex} from '#/services/Rex'
import {palette} from '#/ui/palette'
import {readableOn} from '../readable'

/** The colour for icons on white: the app's background colour if that is dark, otherwise the colour of texts. */
export function iconColor() {
  const color = Rex.getConfig()?.colors?.background
  return color && readableOn(color) === 'white' ? color : palette.textBody
}
