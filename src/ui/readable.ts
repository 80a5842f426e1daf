import {processColor} from 'react-native'
import {rgbToHex} from '#/core/colors'

/** Red, green and blue of a colour, however it is written; null when it can't be read. */
function channelsOf(color: unknown) {
  const number = typeof color === 'string' ? processColor(color) : null
  return typeof number === 'number'
    ? ([16, 8, 0].map(bits => (number >> bits) & 255) as [number, number, number])
    : null
}

/** #rrggbb of any colour. */
export function hexOf(color: unknown) {
  const channels = channelsOf(color)
  return channels && rgbToHex(...channels)
}

/** Black on light colours, white on dark ones and on those that can't be read. */
export function readableOn(color: unknown) {
  const [red, green, blue] = channelsOf(color) ?? [0, 0, 0]
  return (299 * red + 587 * green + 114 * blue) / 1000 >= 128 ? 'black' : 'white'
}
