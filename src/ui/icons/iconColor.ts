import {Rex} from '#/services/Rex'
import {palette} from '#/ui/palette'
import {readableOn} from '../readable'

/** The app's background colour for icons on white, unless it would be hard to see there. */
export function iconColor() {
  const color = Rex.getConfig()?.colors?.background
  return color && readableOn(color) === 'white' ? color : palette.textBody
}
