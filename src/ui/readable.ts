import {processColor} from 'react-native'
import {rgbToHex} from '#/core/colors'

type Channels = [red: number, green: number, blue: number]

/** Parses a colour in any notation. Null if it is invalid. */
function channelsOf(color: unknown): Channels | null {
  const number = typeof color === 'string' ? processColor(color) : null
  return typeof number === 'number' ? ([16, 8, 0].map(bits => (number >> bits) & 255) as Channels) : null
}

/** Converts any colour to #rrggbb. */
export function hexOf(color: unknown) {
  const channels = channelsOf(color)
  return channels && rgbToHex(...channels)
}

/**
 * Whether the text is a valid colour, but not #rgba or #rrggbbaa. Otherwise "#2452" would be shown as a nearly
 * transparent colour while the user is typing "#245236".
 */
export const isCompleteColor = (text: string) => hexOf(text) !== null && !/^#(.{4}|.{8})$/.test(text.trim())

/** Perceived brightness, from 0 to 255. */
const brightness = ([red, green, blue]: Channels) => (299 * red + 587 * green + 114 * blue) / 1000

/** Black on light colours, white on dark and invalid ones. */
export const blackOrWhiteOn = (color: unknown) =>
  brightness(channelsOf(color) ?? [0, 0, 0]) >= 128 ? 'black' : 'white'

/** Relative luminance, from 0 to 1. */
const luminance = ([red, green, blue]: Channels) =>
  0.2126 * (red / 255) ** gamma + 0.7152 * (green / 255) ** gamma + 0.0722 * (blue / 255) ** gamma
const gamma = 2.2

function darkenTo<Color>(maxLuminance: number, color: Color) {
  const channels = channelsOf(color)
  const factor = channels ? (maxLuminance / luminance(channels)) ** (1 / gamma) : 1
  return channels && factor < 1 ? rgbToHex(...channels.map(channel => channel * factor)) : color
}

/** The colour, darkened if text in it would be hard to read on white. */
export const asTextOnWhite = <Color>(color: Color) => darkenTo(0.175, color)
/** The colour, darkened if text in it would be hard to read on a light tint of the same colour. */
export const asTextOnTint = <Color>(color: Color) => darkenTo(0.15, color)

/**
 * Whether a shape in that colour can hardly be distinguished from its background: ivory on white, but not yellow on
 * white.
 */
export function isHardToSeeOn(background: unknown, color: unknown) {
  const [one, other] = [channelsOf(background), channelsOf(color)]
  return one !== null && other !== null && one.every((channel, index) => Math.abs(channel - (other[index] ?? 0)) < 40)
}

/** The colour, darkened if a shape in it would be hard to see on white. */
export const asShapeOnWhite = <Color>(color: Color) => (isHardToSeeOn('white', color) ? asTextOnWhite(color) : color)

/**
 * The colour for a text on this background. If both are similarly bright, the text's colour is darkened on a light
 * background, and replaced by white on a dark one.
 */
export function visibleColorOn<Color>(background: unknown, color: Color) {
  const [one, other] = [channelsOf(background), channelsOf(color)]
  if (!one || !other || Math.abs(brightness(one) - brightness(other)) > 95) return color
  return blackOrWhiteOn(background) === 'black' ? asTextOnWhite(color) : 'white'
}
