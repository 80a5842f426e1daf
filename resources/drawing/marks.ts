import {green, violet, white, yellow} from './colours.ts'
import {word} from './letters.ts'
import {at, disc, line, type Shape, svg} from './shapes.ts'

const mouth = 'M-66 2C-45 44 -26 70 0 70S45 44 66 2'

/** The smiling v, 252 across, around 0, 0. */
export const smile = (ground = violet): Shape[] => [disc(0, 0, 126, ground), ...smileFace()]

export const smileFace = (): Shape[] => [disc(-41, -44, 20, yellow), disc(41, -44, 20, green), line(mouth, white, 31)]

/** The smile in one colour: eyes and mouth are holes, so that a tint fills the rest. */
export function plainSmile(x: number, y: number, radius: number, colour: string) {
  const holes = svg([
    at(x, y, [disc(-42, -42, 21, '#000'), disc(42, -42, 21, '#000'), line(mouth, '#000', 33)], {scale: radius / 126}),
  ])
  return `<mask id="smile">${svg([disc(x, y, radius, white)])}${holes}</mask><g mask="url(#smile)">${svg([disc(x, y, radius, colour)])}</g>`
}

/** The product's word mark in one colour; its last letter is the smile. Small letters stand between 0 and 100. */
export function wordMark(colour: string) {
  const letters = word('vantil', colour)
  const radius = 65
  const x = letters.width + 32 + radius
  return {svg: svg(letters.shapes) + plainSmile(x, 50, radius, colour), width: x + radius}
}
