import {green, ice, linden, softViolet, violet, white, wrenGreen, yellow} from './colours.ts'
import {word} from './letters.ts'
import {area, at, box, disc, line, type Shape, svg} from './shapes.ts'

/** A logo whose lower-case letters reach from y = 0 to 100. */
export type Mark = {svg: string; width: number}

const mouth = 'M-66 2C-45 44 -26 70 0 70S45 44 66 2'

/** The product's symbol: a smile on a disc, 252 wide, with its centre at 0, 0. */
export const vantiloEmblem = (): Shape[] => [disc(0, 0, 126, violet), ...smileFace()]

export const smileFace = (): Shape[] => [disc(-41, -44, 20, yellow), disc(41, -44, 20, green), line(mouth, white, 31)]

/** The smile in a single colour. Eyes and mouth are holes, so that the icon can be tinted. */
function plainSmile(x: number, y: number, radius: number, colour: string) {
  const holes = svg([
    at(x, y, [disc(-42, -42, 21, '#000'), disc(42, -42, 21, '#000'), line(mouth, '#000', 33)], {scale: radius / 126}),
  ])
  return `<mask id="smile">${svg([disc(x, y, radius, white)])}${holes}</mask><g mask="url(#smile)">${svg([disc(x, y, radius, colour)])}</g>`
}

/** The product's name as a logo in one colour. The smile replaces the last letter. */
export function vantiloWordMark(colour: string) {
  const letters = word('vantil', colour)
  const radius = 65
  const x = letters.width + 32 + radius
  return {svg: svg(letters.shapes) + plainSmile(x, 50, radius, colour), width: x + radius}
}

const petals = (colour: string, count: number) =>
  Array.from({length: count}, (_, n) =>
    at(0, 0, [area('M0 -10C-8 -40 10 -86 54 -84C62 -46 40 -14 0 -10Z', colour)], {turn: (360 / count) * n}),
  )

export const wrenfieldEmblem = (): Shape[] => [disc(0, 0, 126, wrenGreen), ...petals(white, 4), disc(0, 0, 17, yellow)]

export function sideBySide(gap: number, ...marks: Mark[]): Mark {
  let x = 0
  const parts = marks.map(({svg, width}) => {
    const part = `<g transform="translate(${x})">${svg}</g>`
    x += width + gap
    return part
  })
  return {svg: parts.join(''), width: x - gap}
}

export const textMark = (text: string, colour: string): Mark => {
  const {shapes, width} = word(text, colour)
  return {svg: svg(shapes), width}
}

export const plus: Mark = {svg: svg([line('M0 50H56M28 22V78', softViolet, 14)]), width: 56}

/** "k12" cut out of a rounded rectangle, so that the logo can be tinted. */
export function k12(colour: string): Mark {
  const sign = word('k12', '#000', {weight: 24})
  const width = sign.width * 0.78 + 72
  const mask = `<mask id="k12">${svg([box(0, -60, width, 176, 50, '#fff'), at(36, 8, sign.shapes, {scale: 0.78})])}</mask>`
  return {svg: `${mask}<g mask="url(#k12)">${svg([box(0, -60, width, 176, 50, colour)])}</g>`, width}
}

const board = 'M0 -34L104 6L0 46L-104 6Z'

/** A graduation cap. */
export const mortarboard = (colour: string, tassel = colour): Shape[] => [
  {path: board, fill: colour, line: colour, width: 12},
  line('M90 12V66', tassel, 12),
  disc(90, 74, 13, tassel),
]

/** The logo of Vantilo Campus: its name beside a smile that wears a graduation cap. */
export function campusMark(colour: string): Mark {
  const first = word('vantilo', colour)
  const second = word('campus', colour)
  const shapes = [at(290, 0, first.shapes), at(290, 172, second.shapes)]
  const face = `<g transform="translate(0 30)">${plainSmile(118, 116, 112, colour)}</g>`
  // Cuts a gap into the face, around the cap.
  const edge = svg([at(118, 8, [{path: board, line: '#000', width: 44}])])
  const mask = `<mask id="cap"><rect x="-50" y="-120" width="500" height="500" fill="#fff"/>${edge}</mask>`
  return {
    svg: `${mask}<g mask="url(#cap)">${face}</g>${svg([at(118, 8, mortarboard(colour)), ...shapes])}`,
    width: 290 + Math.max(first.width, second.width),
  }
}

export const wrenfield: Mark = sideBySide(
  44,
  {svg: svg([at(80, 36, wrenfieldEmblem(), {scale: 0.63})]), width: 160},
  textMark('wrenfield', wrenGreen),
)

/** Ridgecombe's round badge, 492 wide. */
export const ridgecombe = (): Shape[] => [
  disc(0, 0, 246, ice.dark),
  disc(0, 0, 222, ice.light),
  disc(0, -60, 46, yellow),
  {path: 'M-150 118L-36 -66L24 30L60 -20L156 118Z', fill: ice.middle, line: ice.middle, width: 20},
  {path: 'M-36 -66L-74 -4L-48 14L-26 -8L-4 16L4 0Z', fill: white, line: white, width: 16},
  {path: 'M60 -20L38 12L58 26L84 16Z', fill: white, line: white, width: 12},
  area('M-207 80C-120 40 -30 64 60 88S170 66 218 40A222 222 0 0 1 -207 80Z', white),
  line('M-58 208C-20 176 70 176 60 146C52 120 -16 122 -44 96', ice.middle, 9),
  line('M-34 214C4 186 92 180 82 142C74 112 10 112 -20 88', ice.middle, 9),
]

/** A smiling linden leaf, 240 high. */
export const lindenleafEmblem = (): Shape[] => [
  line('M0 -66C0 -92 8 -108 26 -118', linden.light, 14),
  area(
    'M0 112C-14 86 -98 52 -98 -20C-98 -66 -64 -90 -32 -86C-16 -84 -6 -76 0 -64C6 -76 16 -84 32 -86C64 -90 98 -66 98 -20C98 52 14 86 0 112Z',
    linden.middle,
  ),
  at(0, -4, [
    disc(-41, -26, 14, linden.dark),
    disc(41, -26, 14, linden.dark),
    line('M-44 6C-30 36 -17 52 0 52S30 36 44 6', linden.dark, 20),
  ]),
]
