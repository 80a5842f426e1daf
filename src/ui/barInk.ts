import {getConfig} from '#/core/session'
import {readableOn, visibleOn} from './readable'

/** Of a bar's title and buttons: the colour chosen for them, unless it would be lost on that bar. */
export function barInk(barColor: unknown, chosen = getConfig()?.colors?.navbarText) {
  return chosen && visibleOn(barColor, chosen) === chosen ? chosen : readableOn(barColor)
}
