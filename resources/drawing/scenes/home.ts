import {
  coral,
  deepViolet,
  green,
  leaf,
  lilac,
  mist,
  orange,
  red,
  softViolet,
  violet,
  white,
  wrenGreen,
  yellow,
} from '../colours.ts'
import {drawing} from '../drawing.ts'
import {friend} from '../friends.ts'
import {animation, type Point, part, sprite} from '../lottie.ts'
import {hopAt, pop} from '../moves.ts'
import {area, at, box, disc, heart, line, oval, type Shape} from '../shapes.ts'
import {appBar, phone, tile, tileColours, tilePlace} from '../things.ts'

/** Symbols for home screen tiles, 24 wide and in one colour. */
const symbols: ((ink: string) => Shape[])[] = [
  ink => [at(0, 1, [area(heart, ink)], {scale: 0.17})],
  ink => [line('M-8 0L-2 7L9 -7', ink, 4)],
  ink => [disc(-5, 7, 4.5, ink), line('M-2 7V-9L8 -11V4', ink, 3)],
  ink => [area('M-12 0L0 -11L12 0V10H-12Z', ink)],
  ink => [box(-11, -8, 22, 16, 3, ink)],
  ink => [disc(0, -5, 5, ink), area('M-10 10Q-10 2 0 2Q10 2 10 10Z', ink)],
  ink => [line('M-9 -7H9M-9 0H9M-9 7H2', ink, 3.5)],
  ink => [area('M-7 -10L11 0L-7 10Z', ink)],
  ink => [disc(0, 0, 10, ink)],
  ink => [area('M2 -12L-9 3H-1L-2 12L9 -3H1Z', ink)],
  ink => [line('M0 -9V9M-9 0H9', ink, 4.5)],
  ink => [disc(-6, -6, 4.5, ink), disc(6, -6, 4.5, ink), disc(-6, 6, 4.5, ink), disc(6, 6, 4.5, ink)],
]

/** A home screen tile with one of the symbols, in at most 12 colours. */
const tilePicture = (colour: string, n: number) => {
  const ink = [yellow, lilac].includes(colour) ? deepViolet : white
  return drawing(40, 40, [box(0, 0, 40, 40, 12, colour), at(20, 20, symbols[n % symbols.length]?.(ink) ?? [])], 12)
}

const roofColours = [coral, orange, yellow, red]
const wallColours = [violet, lilac, green, softViolet, leaf, deepViolet, wrenGreen]

const middle = 960
/** Distance between the centres of two tiles. */
const spacing = 76
/** The width of each row of the house in tiles, from the top. It includes the gap for the phone. */
const rows = [3, 7, 11, 15, 19, 15, 15, 15, 15, 15, 15, 15, 15]
const roofRows = 5

/** Places of the tiles that form the house. The phone in its middle needs a gap. */
const places = rows.flatMap((count, row) =>
  Array.from({length: count}, (_, n): {x: number; y: number; row: number} => ({
    x: middle + (n - (count - 1) / 2) * spacing,
    y: 62 + row * spacing,
    row,
  })).filter(({x, row}) => row < 3 || Math.abs(x - middle) > 2.5 * spacing),
)

/** Combines symbols and colours so that no combination repeats until all have been used. */
function pictureOf(colours: string[], n: number) {
  const colour = colours[(n + Math.floor(n / symbols.length)) % colours.length] ?? violet
  return tilePicture(colour, n)
}

const roofPlaces = places.filter(({row}) => row < roofRows)
const tiles = places.map((place, n) => ({
  ...place,
  picture: place.row < roofRows ? pictureOf(roofColours, n) : pictureOf(wallColours, n - roofPlaces.length),
}))

const phonePosition: Point = [middle, 637]
const phoneScale = 1.48

/** Home screen tiles fly out of the phone and form a house around it. */
export const homeScreen = animation(
  {name: 'Home', width: 1920, height: 1080, frames: 158, rate: 29.97, version: '5.5.7'},
  [
    part('ground', [oval(middle, 1012, 900, 60, mist)]),
    ...tiles.map(({x, y, row, picture}, n) => {
      const start = (rows.length - 1 - row) * 6 + ((n * 7) % 12)
      return sprite(`screen ${n + 1}`, picture, {
        position: [x - 20, y - 20],
        pivot: [20, 20],
        size: [165, 165],
        shift: {[start]: [middle - x, phonePosition[1] - y], [start + 22]: [0, 0]},
        visibleFrom: start,
      })
    }),
    part('phone', [at(...phonePosition, phone(appBar()), {scale: phoneScale})]),
    ...tileColours.map((colour, n) => {
      const [x, y] = tilePlace(n)
      const place: Point = [phonePosition[0] + x * phoneScale, phonePosition[1] + y * phoneScale]
      return part(`tile ${n + 1}`, [at(...place, tile(colour), {scale: phoneScale})], {
        pivot: place,
        scale: pop(76 + n * 5),
      })
    }),
    part('violet friend', [at(140, 1010, friend(violet, {height: 190}), {scale: 1.7})], {shift: hopAt(122, 70)}),
    part('yellow friend', [at(1780, 1010, friend(yellow, {height: 150}), {scale: 1.7})], {shift: hopAt(130, 60)}),
  ],
)
