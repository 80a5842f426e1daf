import {at, disc, line, type Shape} from './shapes.ts'

/**
 * A letter for logos. `line` is an SVG path, drawn as a line with round ends. Lower-case letters reach from y = 0 to
 * 100, and their ascenders up to -60. `sides` are factors for the space on the left and right: round and open sides
 * need less. `dot` is the y position of the dot on an "i".
 */
type Letter = {line: string; width: number; sides: [number, number]; dot?: number}

const straight = 1
const round = 0.72
const open = 0.45

const bowl = 'M100 50A50 50 0 1 1 0 50A50 50 0 1 1 100 50Z'

const letters: Record<string, Letter> = {
  a: {line: `${bowl}M100 50V100`, width: 100, sides: [round, straight]},
  b: {line: `${bowl}M0 -60V50`, width: 100, sides: [straight, round]},
  c: {line: 'M86 15A50 50 0 1 0 86 85', width: 86, sides: [round, open]},
  d: {line: `${bowl}M100 -60V50`, width: 100, sides: [round, straight]},
  e: {line: 'M2 50H100A50 50 0 1 0 84 87', width: 100, sides: [round, open]},
  f: {line: 'M56 -58A34 34 0 0 0 20 -24V100M0 0H48', width: 52, sides: [open, open]},
  g: {line: `${bowl}M100 50V98A48 48 0 0 1 16 132`, width: 100, sides: [round, straight]},
  h: {line: 'M0 -60V100M0 46A45 46 0 0 1 90 46V100', width: 90, sides: [straight, straight]},
  i: {line: 'M0 0V100', width: 0, sides: [straight, straight], dot: -46},
  k: {line: 'M0 -60V100M70 0L4 60M28 40L74 100', width: 74, sides: [straight, open]},
  l: {line: 'M0 -60V100', width: 0, sides: [straight, straight]},
  m: {line: 'M0 100V40A39 40 0 0 1 78 40V100M78 40A39 40 0 0 1 156 40V100', width: 156, sides: [straight, straight]},
  n: {line: 'M0 100V46A45 46 0 0 1 90 46V100', width: 90, sides: [straight, straight]},
  o: {line: bowl, width: 100, sides: [round, round]},
  p: {line: `${bowl}M0 50V158`, width: 100, sides: [straight, round]},
  r: {line: 'M0 100V48A48 48 0 0 1 48 0', width: 48, sides: [straight, open]},
  s: {line: 'M72 14C60 2 12 -8 8 24C6 58 76 40 74 76C70 108 16 102 2 84', width: 74, sides: [round, round]},
  t: {line: 'M20 -42V66A32 34 0 0 0 52 100M0 0H50', width: 52, sides: [open, open]},
  u: {line: 'M0 0V54A45 46 0 0 0 90 54V0', width: 90, sides: [straight, straight]},
  v: {line: 'M0 0L46 100L92 0', width: 92, sides: [open, open]},
  w: {line: 'M0 0L36 100L72 4L108 100L144 0', width: 144, sides: [open, open]},
  z: {line: 'M0 0H80L0 100H82', width: 82, sides: [open, open]},
  y: {line: 'M0 0V52A45 48 0 0 0 90 52M90 0V98A46 46 0 0 1 12 128', width: 90, sides: [straight, straight]},
  '0': {line: 'M0 -8V58A42 42 0 0 0 84 58V-8A42 42 0 0 0 0 -8Z', width: 84, sides: [round, round]},
  '1': {line: 'M0 -22L34 -50V100', width: 34, sides: [round, straight]},
  '2': {line: 'M2 -12A40 38 0 1 1 74 10L0 100H84', width: 84, sides: [round, round]},
  '3': {line: 'M6 -30A37 36 0 1 1 40 22A41 39 0 1 1 2 78', width: 82, sides: [round, round]},
  '4': {line: 'M60 100V-50L0 58H88', width: 88, sides: [round, round]},
  '5': {line: 'M74 -50H16L8 16A45 45 0 1 1 2 82', width: 82, sides: [round, round]},
  '6': {line: 'M64 -50C30 -30 0 10 0 56A43 44 0 1 0 86 56A43 44 0 1 0 2 44', width: 86, sides: [round, round]},
  '8': {
    line: 'M42 22A36 36 0 1 1 42 -50A36 36 0 1 1 42 22ZM42 100A42 39 0 1 1 42 22A42 39 0 1 1 42 100Z',
    width: 84,
    sides: [round, round],
  },
  '9': {line: 'M22 100C56 80 86 40 86 -6A43 44 0 1 0 0 -6A43 44 0 1 0 84 6', width: 86, sides: [round, round]},
  ':': {line: 'M0 14H0.1M0 82H0.1', width: 0, sides: [round, round]},
}

/** Draws a word, with lower-case letters from y = 0 to 100. Also returns its width. */
export function word(text: string, colour: string, {weight = 26, gap = 44} = {}) {
  const shapes: Shape[] = []
  let x = weight / 2
  let previous: Letter | undefined
  for (const sign of text) {
    const letter = letters[sign]
    if (!letter) throw new Error(`The alphabet has no "${sign}"`)
    if (previous) x += weight * 0.8 + (gap * (previous.sides[1] + letter.sides[0])) / 2
    shapes.push(at(x, 0, [line(letter.line, colour, weight)]))
    if (letter.dot) shapes.push(disc(x, letter.dot, weight * 0.66, colour))
    x += letter.width
    previous = letter
  }
  return {shapes, width: x + weight / 2}
}
