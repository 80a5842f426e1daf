/*
 * Defines three animations that show an app on a phone: communities floating around it, tiles
 * being lowered into it, and colours being added to it. Each one is a list of parts, whose shapes
 * stay fixed while keyframes, numbered by frame, change their shift, scale or opacity. A tile that
 * moves by itself can't be drawn inside the phone's part, so its place is converted to coordinates
 * of the whole picture. Timings are staggered by index and have to fit into the animation's number
 * of frames.
 */
import {coral, deepViolet, green, lilac, mist, orange, softViolet, violet, white, yellow} from '../colours.ts'
import {friend} from '../friends.ts'
import {animation, type Point, part} from '../lottie.ts'
import {hopAt, pulse, sway} from '../moves.ts'
import {area, at, box, disc, heart, line, oval, type Shape} from '../shapes.ts'
import {appBar, cloud, grin, phone, tile, tileColours, tilePlace} from '../things.ts'

/** Position of the n-th tile on a phone at `x, y`. */
const tileOn = (x: number, y: number, scale: number, n: number): Point => {
  // The place is an offset in the phone's own units, so x, y and scale must equal those with which
  // the phone is drawn. At 450 and scale 1.35, an offset of 40 across gives 450 + 54 = 504.
  const [across, down] = tilePlace(n)
  return [x + across * scale, y + down * scale]
}

/**
 * Takes the full width and makes the oval a ninth as high: 720 wide gives radii of 360 and 40.
 */
const ground = (x: number, y: number, width: number) => oval(x, y, width / 2, width / 18, mist)

const note: Shape[] = [disc(-14, 22, 13, white), line('M-4 22V-24L22 -32V-8', white, 8)]
/**
 * The seams have the colour of the disc behind the ball and look like cuts. On yellow they would
 * vanish, since darkening gives ball and seams the same colour.
 */
const ball: Shape[] = [disc(0, 0, 30, white), line('M-28 0H28M0 -28V28', orange, 6)]
const cap: Shape[] = [
  {path: 'M0 -22L38 -4L0 14L-38 -4Z', fill: white, line: white, width: 6},
  area('M-20 12V24Q0 36 20 24V12L0 22Z', white),
]
/**
 * The handle has a line but no fill, and it must stay that way when the cup is darkened for its
 * yellow disc.
 */
const cup: Shape[] = [
  area('M-24 -16H16V8A16 16 0 0 1 0 24H-8A16 16 0 0 1 -24 8Z', white),
  {path: 'M16 -8H22A9 9 0 0 1 22 12H14', line: white, width: 6},
]
const house: Shape[] = [
  {path: 'M-20 -2V24H20V-2L0 -20Z', fill: white, line: white, width: 8},
  line('M-32 0L0 -28L32 0', white, 8),
]
const love: Shape[] = [at(0, 4, [area(heart, white)], {scale: 0.46})]

/**
 * The order sets the timing: symbol n pulses from frame 20 + n * 32, so the sixth ends at 198 of
 * 240. An eighth would start only at 244. The side of x = 450 decides the direction of the sway,
 * which is towards the phone.
 */
const kinds: [x: number, y: number, colour: string, sign: Shape[]][] = [
  [150, 220, violet, cap],
  [96, 460, orange, ball],
  [150, 700, green, house],
  [750, 220, coral, love],
  [804, 460, softViolet, note],
  [750, 700, yellow, cup],
]

/** Symbols of different communities float around a phone. */
export const createApp = animation({name: 'createApp', width: 900, height: 900, frames: 240}, [
  part('ground', [ground(450, 836, 620)]),
  part('phone', [at(450, 450, [...phone(appBar()), at(0, 30, grin(violet, 1.05))], {scale: 1.5})], {
    pivot: [450, 830],
    scale: {0: [100, 100], 60: [101, 99], 120: [100, 100], 180: [101, 99], 240: [100, 100]},
  }),
  ...kinds.map(([x, y, colour, sign], n) =>
    part(
      `kind ${n + 1}`,
      [at(x, y, [disc(0, 0, 58, colour), ...(colour === yellow ? dark(sign) : sign)], {scale: 1.15})],
      {
        pivot: [x, y],
        shift: sway(240, [0, 0], [x < 450 ? 22 : -22, n % 2 ? -26 : 26]),
        scale: pulse(20 + n * 32),
      },
    ),
  ),
])

/** Replaces white by a dark colour, for symbols on yellow. */
function dark(shapes: Shape[]): Shape[] {
  // Any fill or line that is set turns dark, whatever its colour, and a missing one stays missing,
  // so outlines don't get filled. Groups are handled recursively, and the copies leave the shared
  // symbols unchanged.
  return shapes.map(shape =>
    'shapes' in shape
      ? {...shape, shapes: dark(shape.shapes)}
      : {...shape, fill: shape.fill && deepViolet, line: shape.line && deepViolet},
  )
}

/**
 * The brim lies around y = 0. Both friends wear it 28 units below their height: at -142 for 170
 * and at -102 for 130.
 */
const helmet = (): Shape[] => [
  area('M-46 0A46 46 0 0 1 46 0Z', orange),
  box(-58, -6, 116, 14, 7, orange),
  line('M0 -42V-12', yellow, 12),
]

/** Tiles come down on ropes until the app is complete. */
export const building = animation({name: 'building', width: 900, height: 820, frames: 240}, [
  part('ground', [ground(450, 768, 720)]),
  part('phone', [at(450, 420, phone(appBar()), {scale: 1.35})]),
  ...tileColours.flatMap((colour, n) => {
    const place = tileOn(450, 420, 1.35, n)
    // Lifts the tile's centre to 70 units above the picture: a place at y = 500 gets a shift of
    // -570. Tile and rope share this shift and the start, so they come down together.
    const above: Point = [0, -place[1] - 70]
    // A tile lands after 24 frames, and its rope waits 6 more before it rises. The seventh tile
    // would land at 4 + 192 + 24 = 220, just before the tiles fade out from 226 on; an eighth
    // would be too late.
    const start = 4 + n * 32
    return [
      part(`tile ${n + 1}`, [at(...place, tile(colour), {scale: 1.35})], {
        shift: {[start]: above, [start + 24]: [0, 0]},
        opacity: {226: 100, 238: 0},
      }),
      part(
        `rope ${n + 1}`,
        [line(`M${place[0]} -60V${place[1] - 52}`, softViolet, 6), disc(place[0], place[1] - 52, 12, softViolet)],
        {
          shift: {[start]: above, [start + 24]: [0, 0], [start + 30]: [0, 0], [start + 50]: above},
        },
      ),
    ]
  }),
  part('violet friend', [at(170, 760, [...friend(violet, {height: 170}), at(0, -142, helmet())], {scale: 1.25})], {
    shift: hopAt(30, 24),
  }),
  part('yellow friend', [at(740, 764, [...friend(yellow, {height: 130}), at(0, -102, helmet())], {scale: 1.2})], {
    shift: hopAt(126, 24),
  }),
])

/**
 * They grow one after another, 3 frames apart, and the last is at full size at frame 22.
 */
const swatches: [x: number, colour: string][] = [
  [250, coral],
  [350, orange],
  [450, yellow],
  [550, green],
  [650, softViolet],
]

/** A grey app gets its colours, tile by tile. The animation is played at a fifth of its speed. */
export const designSettings = animation({name: 'designSettings', width: 900, height: 900, frames: 75}, [
  part('ground', [ground(450, 846, 680)]),
  part('phone', [at(450, 400, phone(appBar(lilac)), {scale: 1.3})]),
  part(
    'colour of the bar',
    [
      at(
        450,
        400,
        [
          area('M-114 -202A32 32 0 0 1 -82 -234H82A32 32 0 0 1 114 -202V-158H-114Z', violet),
          box(-28, -224, 56, 14, 7, deepViolet),
        ],
        {scale: 1.3},
      ),
    ],
    {
      opacity: {8: 0, 16: 100},
    },
  ),
  ...tileColours.flatMap((colour, n) => {
    // The grey and the coloured tile share this place. It is also the pivot, so that the colour
    // grows from the tile's own centre. Tile n is coloured from frame 16 + n * 6, after the bar;
    // the brush has its own fixed keyframes and doesn't follow changes to these numbers.
    const place = tileOn(450, 400, 1.3, n)
    return [
      part(`grey ${n + 1}`, [at(...place, tile(mist), {scale: 1.3})]),
      part(`tile ${n + 1}`, [at(...place, tile(colour), {scale: 1.3})], {
        pivot: place,
        scale: {[16 + n * 6]: 0, [26 + n * 6]: 100},
      }),
    ]
  }),
  ...swatches.map(([x, colour], n) =>
    part(`swatch ${n + 1}`, [disc(x, 790, 36, colour)], {pivot: [x, 790], scale: {[n * 3]: 60, [n * 3 + 10]: 100}}),
  ),
  part(
    'brush',
    [
      at(
        660,
        250,
        [
          box(-15, -190, 30, 130, 15, orange),
          box(-21, -76, 42, 34, 8, deepViolet),
          area('M-21 -42H21C26 -14 12 -4 0 14C-12 -4 -26 -14 -21 -42Z', violet),
        ],
        {scale: 1.15, turn: 24},
      ),
    ],
    {
      shift: {
        0: [60, -60],
        12: [-120, -40],
        22: [-250, 60],
        30: [-90, 60],
        38: [-250, 190],
        46: [-90, 190],
        54: [-250, 330],
        62: [-90, 330],
        74: [70, 160],
      },
    },
  ),
  part('left cloud', [at(130, 180, cloud(mist), {scale: 0.8})], {shift: {0: [0, 0], 74: [30, 0]}}),
])
