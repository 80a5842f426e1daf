import {Rex} from '#/services/Rex'
import {readableOn} from '../readable'

/** The app's background colour on white ground, unless it would be lost there. */
export function iconColor() {
  const color = Rex.getConfig()?.colors?.background
  return color && readableOn(color) === 'white' ? color : '#444'
}
