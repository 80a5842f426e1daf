import {Rex} from '#/services/Rex'
import {blackOrWhiteOn} from '#/ui/readable'

const fallbackColor = '#565666'
const isLight = (color: string) => blackOrWhiteOn(color) === 'black'

/** The app's colour for chats: its primary or button colour, if that is dark enough for white text. */
export function darkAccent() {
  const {primary = fallbackColor, button = fallbackColor} = Rex.getConfig()?.colors ?? {}
  return [primary, button].find(color => !isLight(color)) ?? fallbackColor
}
