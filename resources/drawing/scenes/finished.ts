import {coral, deepViolet, green, lilac, mist, orange, softViolet, violet, white, yellow} from '../colours.ts'
import {type Drawing, drawing} from '../drawing.ts'
import {friend} from '../friends.ts'
import {animation, type Keyframes, type PartOptions, type Point, part, sprite} from '../lottie.ts'
import {pop} from '../moves.ts'
import {area, at, box, type Shape, svg} from '../shapes.ts'
import {check, tileColours} from '../things.ts'

/** An isometric view of a flat object that lies on the ground. `thick` is how thick it is, in pixels. */
function isometric(width: number, height: number, scale: number, thick: number, side: Shape[], face: Shape[]): Drawing {
  const layer = (shapes: Shape[], down: number) =>
    `<g transform="translate(${width / 2} ${(height - thick) / 2 + down}) scale(${scale}) matrix(.866 .5 -.866 .5 0 0)">${svg(shapes)}</g>`
  const layers = Array.from({length: thick}, (_, n) => layer(side, thick - n))
  return {width, height, view: [0, 0, width, height], svg: [...layers, layer(face, 0)].join('')}
}

const phone = isometric(
  760,
  460,
  1.1,
  26,
  [box(-130, -250, 260, 500, 46, deepViolet)],
  [
    box(-130, -250, 260, 500, 46, softViolet),
    box(-116, -236, 232, 472, 34, white),
    area('M-116 -202A34 34 0 0 1 -82 -236H82A34 34 0 0 1 116 -202V-160H-116Z', violet),
    box(-28, -226, 56, 14, 7, deepViolet),
  ],
)

const shades: Record<string, string> = {[yellow]: '#e0b92a', [orange]: '#d97f1e', [lilac]: softViolet}
const tile = (colour: string) =>
  isometric(
    180,
    130,
    1.1,
    22,
    [box(-42, -42, 84, 84, 24, shades[colour] ?? '#2fbf57')],
    [box(-42, -42, 84, 84, 24, colour)],
  )
const tiles = new Map(tileColours.map(colour => [colour, tile(colour)]))

const middle: Point = [330, 262]

/** Converts a position on the phone's screen to the isometric view, at half the drawn size. */
function onScreen(x: number, y: number): Point {
  return [middle[0] + (x - y) * 0.866 * 0.55, middle[1] - 7 + (x + y) * 0.5 * 0.55]
}

/** Places the centre of a picture. By default, it is shown at half of its size, so that it is sharp on phones. */
const put = (name: string, picture: Drawing, [x, y]: Point, moves: PartOptions = {}) =>
  sprite(name, picture, {
    position: [x - picture.width / 2, y - picture.height / 2],
    pivot: [picture.width / 2, picture.height / 2],
    size: [50, 50],
    ...moves,
  })

/** Halves the keyframes of `scale`, which replace the default size in `put`. */
const half = (keys: Keyframes<number>): Keyframes<number> =>
  Object.fromEntries(Object.entries(keys).map(([frame, size]) => [frame, size / 2]))

/** Runs in from one side and jumps for joy. */
const running = (start: number, from: number): Keyframes<Point> => ({
  [start]: [from, 0],
  [start + 10]: [from * 0.66, -26],
  [start + 20]: [from * 0.36, 0],
  [start + 28]: [from * 0.16, -20],
  [start + 36]: [0, 0],
  [start + 54]: [0, 0],
  [start + 62]: [0, -26],
  [start + 70]: [0, 0],
})

const small = drawing(101, 159, [at(50.5, 159, friend(coral, {height: 157}), {scale: 1.01})])
const tall = drawing(108, 235, [at(54, 235, friend(violet, {height: 217}), {scale: 1.08})])

/** The app is assembled, and its members come running. */
export const buildFinished = animation(
  {name: 'ui-ux-design-isometric', width: 660, height: 450, frames: 151, version: '4.8.0'},
  [
    part('ground', [{path: 'M82 278L352 122L578 252L308 408Z', fill: mist, line: mist, width: 74}]),
    put('small friend', small, [556, 184], {size: [66, 66], shift: running(60, 240)}),
    put('tall friend', tall, [122, 176], {size: [66, 66], shift: running(54, -240)}),
    put('phone', phone, middle, {scale: half(pop(0))}),
    ...tileColours.map((colour, n) => {
      const place = onScreen(-52 + (n % 2) * 104, -92 + Math.floor(n / 2) * 106)
      const start = 20 + n * 6
      return put(`tile ${n + 1}`, tiles.get(colour) ?? tile(colour), place, {
        shift: {[start]: [0, -330], [start + 16]: [0, 0], [start + 21]: [0, -9], [start + 26]: [0, 0]},
        visibleFrom: start,
      })
    }),
    put('check', drawing(160, 160, [at(80, 80, check(green, 76))]), [330, 60], {scale: half(pop(70))}),
  ],
)
