import {deepViolet, green, lilac, mist, orange, violet, white, yellow} from '../colours.ts'
import {friend} from '../friends.ts'
import {animation, part} from '../lottie.ts'
import {at, box, disc, line, oval, type Shape} from '../shapes.ts'

const tiles = [yellow, green, orange, lilac, green, yellow]

const hop = (start: number, height: number): [number, [number, number]][] => [
  [start, [0, 0]],
  [start + 9, [0, -height]],
  [start + 18, [0, 0]],
]

const flower = (x: number, stem: number, colour: string): Shape[] => [
  line(`M${x} 420C${x - 10} ${420 - stem / 3} ${x + 10} ${420 - (stem * 2) / 3} ${x} ${420 - stem}`, '#3ccb5b', 12),
  ...[0, 72, 144, 216, 288].map(turn => at(x, 420 - stem, [disc(0, -24, 20, colour)], {turn})),
  disc(x, 420 - stem, 15, deepViolet),
]

/** People gather around their app. Its lowest tenth lies below the edge of the screen. */
export const platformWelcome = animation({name: 'platformWelcome', width: 1000, height: 1000, frames: 180}, [
  part('sun', [disc(790, 330, 74, yellow)], {
    pivot: [790, 330],
    scale: [
      [0, 100],
      [90, 108],
      [180, 100],
    ],
  }),
  part('far hill', [oval(260, 1060, 520, 420, mist), oval(830, 1080, 460, 360, mist)]),
  part('left cloud', [box(70, 390, 190, 54, 27, mist), disc(150, 388, 44, mist)], {
    shift: [
      [0, [0, 0]],
      [90, [34, 0]],
      [180, [0, 0]],
    ],
  }),
  part('near hill', [oval(500, 1150, 780, 380, green)]),
  part('phone', [
    box(372, 330, 256, 486, 46, deepViolet),
    box(388, 346, 224, 454, 32, white),
    box(388, 346, 224, 84, 32, violet),
    box(388, 390, 224, 40, 0, violet),
  ]),
  ...tiles.map((colour, n) => {
    const [x, y] = [448 + (n % 2) * 104, 492 + Math.floor(n / 2) * 106]
    const start = 20 + n * 12
    return part(`tile ${n + 1}`, [box(x - 42, y - 42, 84, 84, 26, colour)], {
      pivot: [x, y],
      scale: [
        [start, 100],
        [start + 8, 114],
        [start + 18, 100],
      ],
    })
  }),
  part('violet friend', [at(250, 850, friend(violet, {tall: 190}), {scale: 1.15})], {shift: hop(100, 46)}),
  part('orange friend', [at(140, 884, friend(orange, {tall: 130}), {scale: 0.95})], {shift: hop(112, 34)}),
  part('yellow friend', [at(742, 846, friend(yellow, {tall: 150}), {scale: 1.2})], {shift: hop(124, 46)}),
  part('lilac friend', [at(866, 884, friend(lilac, {tall: 120}), {scale: 0.95})], {shift: hop(136, 34)}),
])

/** Flowers come up where the scene was touched, and stay. */
export const platformWelcomeTap = animation({name: 'platformWelcomeTap', width: 600, height: 420, frames: 70}, [
  ...(
    [
      [110, 170, yellow, 6],
      [230, 250, orange, 0],
      [360, 200, white, 10],
      [490, 270, yellow, 4],
    ] as const
  ).map(([x, stem, colour, start]) =>
    part(`flower ${x}`, flower(x, stem, colour), {
      pivot: [x, 420],
      scale: [
        [start, 0],
        [start + 20, 110],
        [start + 30, 96],
        [start + 40, 100],
      ],
      turn: [
        [start, -14],
        [start + 22, 6],
        [start + 34, -3],
        [start + 46, 0],
      ],
    }),
  ),
])

/** An arrow that draws itself; the welcome screen recolours its layer by name. */
export const arrow = animation({name: 'arrow', width: 134, height: 375, frames: 160, rate: 60}, [
  part(
    'surface11095',
    [
      line('M28 24C128 60 134 150 74 168C34 178 26 132 62 132C112 134 118 250 76 340', yellow, 9),
      line('M34 300C52 318 66 332 74 346C84 326 98 308 120 296', yellow, 9),
    ],
    {
      drawn: [
        [0, 0],
        [66, 100],
      ],
    },
  ),
])
