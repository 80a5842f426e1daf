import {
  coral,
  deepViolet,
  green,
  ice,
  leaf,
  lilac,
  linden,
  mist,
  orange,
  softViolet,
  violet,
  white,
  yellow,
} from './colours.ts'
import {type Drawing, squareDrawing} from './drawing.ts'
import {otterFace} from './school.ts'
import {area, at, box, disc, heart, line, oval, type Shape} from './shapes.ts'

/** The picture of a product in one of the demo's shops. */
const productPicture = (background: string, things: Shape[]) =>
  squareDrawing(240, [box(-120, -120, 240, 240, 0, background), ...things])

const wood = {light: '#c98d5e', middle: '#a56a41', dark: '#7a4a2e'}

const shirt = (colour: string, sleeve: string): Shape[] => [
  area('M-44 -62L-96 -34L-78 18L-50 6V84H50V6L78 18L96 -34L44 -62Z', colour),
  line('M-78 18L-50 6M78 18L50 6', sleeve, 10),
]

const ticket = (colour: string): Shape[] => [
  area('M-72 -32H72V-12A12 12 0 0 0 72 12V32H-72V12A12 12 0 0 0 -72 -12Z', colour),
  line('M34 -22V-14M34 -4V4M34 14V22', white, 5),
]

export const goods: Record<string, Drawing> = {
  hoodie: productPicture(ice.light, [
    ...shirt(ice.dark, '#185661'),
    area('M-52 -58Q-44 -98 0 -98Q44 -98 52 -58Q0 -20 -52 -58Z', '#185661'),
    area('M-32 -62Q-26 -84 0 -84Q26 -84 32 -62Q0 -38 -32 -62Z', '#0e3b43'),
    at(0, 12, otterFace, {scale: 0.5}),
    area('M-34 58H34L42 84H-42Z', '#185661'),
  ]),
  tickets: productPicture('#ffe9c9', [
    at(10, 38, ticket(orange), {turn: 12}),
    at(0, 8, ticket(coral), {turn: -4}),
    at(
      -8,
      -26,
      [
        ...ticket(violet),
        line('M-42 -14V16M-52 -14V-4Q-42 4 -32 -4V-14', white, 5),
        line('M0 16V-2', white, 5),
        oval(0, -9, 7, 9, white),
      ],
      {turn: -16},
    ),
  ]),
  snack: productPicture(linden.light, [
    disc(-28, -20, 62, white),
    line('M-28 -58V-20L-8 14', deepViolet, 9),
    ...[0, 90, 180, 270].map(turn => at(-28, -20, [line('M0 -52V-48', softViolet, 6)], {turn})),
    area('M48 26Q24 8 10 34Q2 66 34 88Q48 94 62 88Q94 66 86 34Q72 8 48 26Z', coral),
    line('M48 26Q48 10 58 2', wood.dark, 6),
    area('M54 10Q70 -8 86 2Q76 20 54 10Z', leaf),
  ]),
  soup: productPicture('#ffe0d8', [
    ...[-34, 0, 34].map(x => line(`M${x} -26Q${x - 14} -44 ${x} -58T${x} -88`, white, 9)),
    oval(0, 74, 62, 10, '#e0a597'),
    area('M-80 -4H80Q76 72 22 76H-22Q-76 72 -80 -4Z', violet),
    oval(0, -4, 80, 18, deepViolet),
    oval(0, -4, 68, 12, orange),
    ...[-36, 2, 34].map((x, n) => disc(x, [-6, 0, -7][n] ?? 0, 5, n % 2 ? yellow : green)),
  ]),
  violin: productPicture(mist, [
    at(
      0,
      0,
      [
        box(-9, -104, 18, 84, 6, wood.dark),
        disc(0, -104, 12, wood.dark),
        area(
          'M0 -34Q44 -36 42 2Q24 16 30 30Q56 42 46 72Q30 98 0 98Q-30 98 -46 72Q-56 42 -30 30Q-24 16 -42 2Q-44 -36 0 -34Z',
          '#c8703a',
        ),
        line('M-20 12Q-12 26 -22 40M20 12Q12 26 22 40', wood.dark, 5),
        box(-8, -34, 16, 50, 4, wood.dark),
        box(-16, 52, 32, 7, 3, wood.dark),
        line('M-3 -96V78M3 -96V78', '#f6e2c4', 1.5),
      ],
      {turn: 28},
    ),
    at(58, 14, [line('M0 -84V84', wood.dark, 5), line('M9 -78V78', white, 3)], {turn: 28}),
  ]),
  jersey: productPicture('#dcebf4', [
    ...shirt('#3f6f93', '#2d5573'),
    area('M-22 -60Q0 -34 22 -60Z', '#dcebf4'),
    box(-50, 6, 100, 20, 0, '#ffd23f'),
    line('M-34 60L34 44', white, 7),
    oval(42, 42, 14, 6, white),
  ]),
  boathouse: productPicture('#fff4c8', [
    at(
      -6,
      -6,
      [
        {path: 'M0 -74A34 34 0 1 0 0.1 -74Z', line: '#e0a52b', width: 18},
        line('M0 4V88M0 62H26M0 84H34', '#e0a52b', 16),
      ],
      {turn: -32},
    ),
    at(
      -46,
      46,
      [line('M0 -50Q-6 -30 0 -24', wood.dark, 5), box(-30, -24, 60, 40, 20, '#b8492a'), line('M-14 -4H14', white, 6)],
      {turn: 14},
    ),
  ]),
  boat: productPicture('#dcebf4', [
    box(-120, 44, 240, 76, 0, '#3f6f93'),
    area('M-100 14H100Q84 60 40 62H-40Q-84 60 -100 14Z', '#fbf7ea'),
    line('M-92 26H92', '#b8492a', 7),
    line('M-30 4L-86 88M30 4L86 88', wood.middle, 7),
    at(0, -42, [{path: heart, fill: coral}], {scale: 0.6}),
    ...[-24, 20].map((x, n) => area(`M${x} ${70 + n * 12}q-9 14 0 20q9 -6 0 -20Z`, lilac)),
  ]),
}
