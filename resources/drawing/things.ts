import {cardboard, deepViolet, lilac, mist, orange, softViolet, violet, white, yellow} from './colours.ts'
import {area, at, box, disc, line, type Shape} from './shapes.ts'

// Objects that several drawings share, drawn around 0, 0.

/** A phone, 260 wide and 500 high. Its screen is 228 wide and 468 high. */
export const phone = (screen: Shape[], background = white): Shape[] => [
  box(-130, -250, 260, 500, 46, deepViolet),
  box(-114, -234, 228, 468, 32, background),
  ...screen,
  box(-28, -224, 56, 14, 7, deepViolet),
]

// The home screen of an app has a bar and six tiles.

export const tileColours = [yellow, '#5EE97B', orange, lilac, '#5EE97B', yellow]
export const tilePlace = (n: number): [number, number] => [-52 + (n % 2) * 104, -92 + Math.floor(n / 2) * 106]
export const tile = (colour: string): Shape[] => [box(-42, -42, 84, 84, 26, colour)]
export const appBar = (colour = violet): Shape[] => [
  area('M-114 -202A32 32 0 0 1 -82 -234H82A32 32 0 0 1 114 -202V-158H-114Z', colour),
]
export const appScreen = (): Shape[] => [
  ...appBar(),
  ...tileColours.map((colour, n) => at(...tilePlace(n), tile(colour))),
]

/** A cloud, 190 wide. */
export const cloud = (colour: string): Shape[] => [
  box(-95, -10, 190, 54, 27, colour),
  disc(-14, -10, 44, colour),
  disc(36, 0, 30, colour),
]

/** An envelope, 140 wide and 100 high. */
export const envelope = (paper = white, flap = lilac): Shape[] => [
  box(-70, -50, 140, 100, 16, paper),
  area('M-70 -34A16 16 0 0 1 -54 -50H54A16 16 0 0 1 70 -34L10 14Q0 22 -10 14Z', flap),
]

/** A paper plane that flies to the right, 150 wide. */
export const plane = (near: string, far: string, fold: string): Shape[] => [
  {path: 'M74 -54L-14 24L-22 60L10 36Z', fill: fold, line: fold, width: 6},
  {path: 'M74 -54L-10 22L36 52Z', fill: near, line: near, width: 8},
  {path: 'M-70 -8L74 -54L-16 20Z', fill: far, line: far, width: 8},
]

export const coin = (radius = 34): Shape[] => [
  disc(0, 0, radius, orange),
  disc(0, 0, radius * 0.76, yellow),
  line(
    `M${-radius * 0.26} 0L${-radius * 0.04} ${radius * 0.24}L${radius * 0.32} ${-radius * 0.24}`,
    orange,
    radius * 0.18,
  ),
]

export const check = (colour: string, radius = 34): Shape[] => [
  disc(0, 0, radius, colour),
  line(`M${-radius * 0.38} 0L${-radius * 0.1} ${radius * 0.3}L${radius * 0.42} ${-radius * 0.3}`, white, radius * 0.24),
]

/** Thick lines in place of text. */
export const text = (x: number, y: number, widths: number[], colour = lilac, height = 12): Shape[] =>
  widths.map((width, n) => box(x, y + n * height * 2, width, height, height / 2, colour))

/** A speech bubble. Its lower left (or right) corner points to the speaker. */
export function bubble(width: number, height: number, colour: string, side: 'left' | 'right' = 'left'): Shape[] {
  const tail = side === 'left' ? -1 : 1
  const [x, y] = [(width / 2 - 18) * tail, height / 2]
  return [
    box(-width / 2, -height / 2, width, height, Math.min(36, height / 2), colour),
    area(`M${x - 16 * tail} ${y - 22}L${x + 14 * tail} ${y + 20}L${x - 44 * tail} ${y - 2}Z`, colour),
  ]
}

/** The face of the product's symbol in a single colour: two eyes and a smile. */
export const grin = (colour: string, size = 1): Shape[] => [
  at(
    0,
    0,
    [disc(-41, -44, 17, colour), disc(41, -44, 17, colour), line('M-62 0C-44 38 -26 62 0 62S44 38 62 0', colour, 25)],
    {
      scale: size,
    },
  ),
]

export const boxFront = (): Shape[] => [
  box(-150, -40, 300, 200, 14, cardboard.middle),
  at(0, 66, grin(cardboard.dark, 0.62)),
]

export const school = (): Shape[] => [
  line('M0 -128V-196', softViolet, 8),
  area('M4 -196L60 -178L4 -158Z', orange),
  box(-170, -40, 340, 140, 10, lilac),
  area('M-80 100V-60L0 -128L80 -60V100Z', mist),
  {path: 'M-84 -54L0 -126L84 -54', line: violet, width: 18},
  disc(0, -50, 22, yellow),
  ...[-154, -120, 96, 130].map((x): Shape => box(x, -8, 24, 34, 6, white)),
  ...[-154, -120, 96, 130].map((x): Shape => box(x, 44, 24, 34, 6, white)),
  area('M-26 100V36A26 26 0 0 1 26 36V100Z', violet),
]
