import {productColors} from '#/core/productColors'
import type {GlobalConfig} from '#/core/records'
import {getConfig} from '#/core/session'
import {blackOrWhiteOn, visibleColorOn} from './readable'

/** The colour of the app's bars. */
export const barColorOf = (config: GlobalConfig | null) => config?.colors?.navbar || productColors.vantiloColor

/** Text colour of a bar's title and buttons: the chosen one, unless it would be hard to see on that bar. */
export function barTextColor(barColor: unknown, customColor = getConfig()?.colors?.navbarText) {
  return customColor && visibleColorOn(barColor, customColor) === customColor ? customColor : blackOrWhiteOn(barColor)
}
