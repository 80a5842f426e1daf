import {coral, green, lilac, mist, night, orange, softViolet, violet, white, yellow} from '../colours.ts'
import {friend} from '../friends.ts'
import {animation, part} from '../lottie.ts'
import {hopAt, sway} from '../moves.ts'
import {area, at, box, disc, heart, line, oval} from '../shapes.ts'
import {cloud, grin} from '../things.ts'

// Animated headers of the side menu and the settings, for each time of day. The side menu shows a greeting on them.

const stars: [x: number, y: number, size: number][] = [
  [60, 60, 4],
  [150, 110, 3],
  [238, 44, 5],
  [330, 96, 3],
  [420, 36, 4],
  [500, 88, 5],
  [580, 34, 3],
  [800, 60, 4],
  [770, 140, 3],
]

/** For the dark header in the evening. The greeting is at the lower left. */
export const headerNight = animation({name: 'headerNight', width: 864, height: 292, frames: 180}, [
  ...stars.map(([x, y, size], n) =>
    part(`star ${n + 1}`, [disc(x, y, size, n % 3 ? lilac : yellow)], {
      pivot: [x, y],
      scale: {[n * 8]: 0, [n * 8 + 20]: 130, [n * 8 + 34]: 100, [n * 8 + 70]: 60, [n * 8 + 100]: 100},
    }),
  ),
  part('moon', [disc(680, 84, 44, yellow), disc(662, 70, 38, night)], {shift: {0: [0, 170], 70: [0, 0]}}),
  part('far hill', [oval(610, 330, 420, 130, '#3a1c78')]),
  part('sleeper', [at(560, 226, friend(violet, {height: 118, eyes: 'closed'}), {scale: 0.78})], {
    pivot: [560, 226],
    scale: {0: [100, 100], 45: [103, 96], 90: [100, 100], 135: [103, 96], 180: [100, 100]},
  }),
  part('near hill', [oval(200, 350, 480, 130, '#2d1162'), oval(820, 360, 330, 120, '#2d1162')]),
])

/** For the white header in the morning. The greeting is dark, and stands on the pale hill. */
export const headerMorning = animation({name: 'headerMorning', width: 990, height: 370, frames: 240}, [
  part(
    'rays',
    [0, 45, 90, 135, 180, 225, 270, 315].map(turn => at(690, 176, [line('M0 -112V-128', yellow, 13)], {turn})),
    {
      pivot: [690, 176],
      turn: {0: 0, 240: 45},
      isLinear: true,
    },
  ),
  part('sun', [disc(690, 176, 86, yellow), at(690, 160, grin(orange, 0.56))], {
    pivot: [690, 176],
    scale: sway(240, 100, 105),
  }),
  part('left cloud', [at(210, 96, cloud(mist), {scale: 0.9})], {shift: sway(240, [0, 0], [60, 0])}),
  part('right cloud', [at(880, 90, cloud(mist), {scale: 0.7})], {shift: sway(240, [0, 0], [-40, 0])}),
  part('far hill', [oval(740, 430, 420, 190, '#c9f7d3')]),
  part('friend', [at(866, 292, friend(orange, {height: 130}), {scale: 0.78})], {shift: hopAt(90, 34)}),
  part('near hill', [oval(240, 450, 520, 190, mist), oval(980, 450, 300, 170, green)]),
])

/** For the light blue header in the afternoon. The violet hill is wide, since the white greeting has to fit on it. */
export const headerAfternoon = animation({name: 'headerAfternoon', width: 960, height: 540, frames: 240}, [
  part('sun', [disc(170, 120, 62, yellow)], {pivot: [170, 120], scale: sway(240, 100, 108)}),
  part('left cloud', [at(330, 150, cloud(white))], {shift: sway(240, [0, 0], [70, 0])}),
  part('right cloud', [at(840, 110, cloud(white), {scale: 0.8})], {shift: sway(240, [0, 0], [-60, 0])}),
  part(
    'balloon',
    [
      line('M566 246L590 300M674 246L650 300', white, 5),
      area('M500 168A120 120 0 0 1 740 168C740 222 690 252 664 268H576C550 252 500 222 500 168Z', orange),
      area('M576 268C556 220 556 110 620 48C684 110 684 220 664 268Z', yellow),
      box(588, 296, 64, 44, 12, violet),
      at(620, 166, grin(orange, 0.5)),
    ],
    {shift: sway(240, [0, 10], [0, -26]), pivot: [620, 200], turn: {0: 0, 60: 2, 180: -2, 240: 0}},
  ),
  part('far hill', [oval(740, 560, 440, 190, green)]),
  part('coral friend', [at(792, 412, friend(coral, {height: 130}), {scale: 0.82})], {shift: hopAt(60, 36)}),
  part('yellow friend', [at(884, 424, friend(yellow, {height: 100}), {scale: 0.74})], {shift: hopAt(74, 28)}),
  part('near hill', [oval(440, 720, 1000, 330, violet)]),
])

const sparks = Array.from({length: 18}, (_, n) => ({
  across: Math.round(Math.cos((n * 137.5 * Math.PI) / 180) * (150 + (n % 5) * 66)),
  rise: 190 + ((n * 67) % 150),
  start: (n * 5) % 12,
  colour: [yellow, green, orange, coral, softViolet, white][n % 6] ?? yellow,
}))

/** Hearts and dots fly up over any of the headers and disappear. */
export const headerTap = animation(
  {name: 'headerTap', width: 960, height: 400, frames: 80},
  sparks.map(({across, rise, start, colour}, n) => {
    const shape =
      n % 3 === 0 ? at(480, 400, [area(heart, colour)], {scale: 0.42}) : disc(480, 400, 9 + (n % 4) * 3, colour)
    return part(`spark ${n + 1}`, [shape], {
      pivot: [480, 400],
      shift: {[start]: [0, 30], [start + 26]: [across * 0.8, -rise], [start + 64]: [across, 60]},
      turn: {[start]: 0, [start + 64]: across / 4},
    })
  }),
)
