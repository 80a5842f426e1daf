import {processColor} from 'react-native'
import {rgbToHex} from '#/core/colors'

type Channels = [red: number, green: number, blue: number]

/** However a colour is written; null when it can't be read. */
function channelsOf(color: unknown): Channels | null {
  const number = typeof color === 'string' ? processColor(color) : null
  return typeof number === 'number' ? ([16, 8, 0].map(bits => (number >> bits) & 255) as Channels) : null
}

/** #rrggbb of any colour. */
export function hexOf(color: unknown) {
  const channels = channelsOf(color)
  return channels && rgbToHex(...channels)
}

/** Whether it can be drawn as it stands: "#2452" would be a pale trace of the colour that is being typed. */
export const isWholeColor = (text: string) => hexOf(text) !== null && !/^#(.{4}|.{8})$/.test(text.trim())

/** The brightness that people perceive, from 0 to 255. */
const brightness = ([red, green, blue]: Channels) => (299 * red + 587 * green + 114 * blue) / 1000

/** Black on light colours, white on dark ones and on those that can't be read. */
export const readableOn = (color: unknown) => (brightness(channelsOf(color) ?? [0, 0, 0]) >= 128 ? 'black' : 'white')

/** The light that a colour gives, from 0 to 1. */
const light = ([red, green, blue]: Channels) =>
  0.2126 * (red / 255) ** gamma + 0.7152 * (green / 255) ** gamma + 0.0722 * (blue / 255) ** gamma
const gamma = 2.2

/** A colour as it is, or as dark as a text in it must be on white; on its own light tint it must be darker still. */
export function asTextOnWhite<Color>(color: Color, {onTint = false} = {}) {
  const channels = channelsOf(color)
  const share = channels ? ((onTint ? 0.15 : 0.175) / light(channels)) ** (1 / gamma) : 1
  return channels && share < 1 ? rgbToHex(...channels.map(channel => channel * share)) : color
}

/** Whether a shape of that colour can hardly be told from its ground: yellow on white can, cream can't. */
export function isLostOn(ground: unknown, color: unknown) {
  const [one, other] = [channelsOf(ground), channelsOf(color)]
  return one !== null && other !== null && one.every((channel, at) => Math.abs(channel - (other[at] ?? 0)) < 40)
}

/** A colour as it is, or darker where a shape of it would be lost on white. */
export const asShapeOnWhite = <Color>(color: Color) => (isLostOn('white', color) ? asTextOnWhite(color) : color)

/** A text's colour as it is, unless it would all but vanish on that ground. */
export function visibleOn<Color>(ground: unknown, color: Color) {
  const [one, other] = [channelsOf(ground), channelsOf(color)]
  if (!one || !other || Math.abs(brightness(one) - brightness(other)) > 95) return color
  return readableOn(ground) === 'black' ? asTextOnWhite(color) : 'white'
}
