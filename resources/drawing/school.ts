/*
 * Draws the pictures of a school service: portraits of people, lesson scenes and an otter.
 * Portraits are put together from a hairstyle and colours by `portrait`, while most scenes are
 * lists of things laid over the room that `table` draws. Everything ends up in `schoolPictures`,
 * where the names of people and scenes become part of a path. The two otter shapes are exported as
 * well, because the town pictures reuse them.
 */
import {
  cardboard,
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
import {type Drawing, drawing, squareDrawing} from './drawing.ts'
import {area, at, box, disc, line, oval, type Shape} from './shapes.ts'
import {cloud} from './things.ts'

// "Photos" of the demo's school service: people, lessons and the creek.

const ink = '#4a3028'
const skins = {light: '#ffd9bd', warm: '#efb98d', brown: '#b9794f', dark: '#80503a'}
const hairs = {black: '#2b2130', brown: '#6b4330', red: '#c8602f', blond: '#f0c664', grey: '#b9b7c4'}

/**
 * `hair` is a Record over this union, so a new style compiles only once it has shapes there.
 */
type Hairstyle = 'short' | 'bob' | 'long' | 'buns' | 'curls'

/** Hair behind the head, and over the forehead. */
const hair: Record<Hairstyle, (colour: string) => [behind: Shape[], inFront: Shape[]]> = {
  short: colour => [[], [area('M-60 -8A60 62 0 0 1 60 -8Q52 -38 18 -40Q-30 -34 -60 -8Z', colour)]],
  // The head is a disc of radius 60 around 0, 0. This box reaches 72 to each side, so 12 units of
  // hair show beside the face.
  bob: colour => [
    [box(-72, -72, 144, 134, 66, colour)],
    [area('M-62 0A62 64 0 0 1 62 0Q40 -34 -6 -36Q-40 -32 -62 0Z', colour)],
  ],
  // The hair behind reaches down to y 96, but the shirt is drawn over it from y 62, so it falls
  // behind the shoulders.
  long: colour => [
    [area('M-72 0A72 74 0 0 1 72 0V96H-72Z', colour)],
    [area('M-59 -2A59 61 0 0 1 59 -2Q44 -20 0 -52Q-44 -20 -59 -2Z', colour)],
  ],
  buns: colour => [
    [disc(-54, -56, 28, colour), disc(54, -56, 28, colour)],
    [area('M-60 -8A60 62 0 0 1 60 -8Q30 -36 0 -36Q-30 -36 -60 -8Z', colour)],
  ],
  // The discs behind take x from the first list and y from the second by index. Both have eight
  // entries, so `?? 0` only satisfies the type; keep them equally long.
  curls: colour => [
    [-70, -58, -36, -10, 18, 42, 60, 70].map(
      (x, n): Shape => disc(x, [-2, -32, -54, -64, -64, -52, -30, -2][n] ?? 0, 24, colour),
    ),
    [
      area('M-62 -6A62 60 0 0 1 62 -6Q0 -56 -62 -6Z', colour),
      ...[-44, -22, 0, 22, 44].map((x): Shape => disc(x, -44 + Math.abs(x) / 5, 17, colour)),
    ],
  ],
}

/**
 * The order makes the layers: hair behind, shirt, neck, head, hair over the forehead, and the face
 * last so that no fringe can cover the eyes. All coordinates count from the centre of the head,
 * which is also the centre of the 240 wide square.
 */
function portrait(background: string, shirt: string, skin: string, style: Hairstyle, hairColour: string): Drawing {
  const [behind, inFront] = hair[style](hairColour)
  return squareDrawing(240, [
    box(-120, -120, 240, 240, 0, background),
    at(0, 0, behind),
    area('M-92 120V112A52 52 0 0 1 -40 62H40A52 52 0 0 1 92 112V120Z', shirt),
    box(-18, 40, 36, 40, 18, skin),
    disc(0, 0, 60, skin),
    at(0, 0, inFront),
    disc(-22, 4, 6, ink),
    disc(22, 4, 6, ink),
    line('M-18 24Q0 42 18 24', ink, 6),
  ])
}

/**
 * The keys become part of the exported names: `ivy` is found as `people/ivy`.
 */
const people: Record<string, Drawing> = {
  ivy: portrait(lilac, violet, skins.light, 'long', hairs.brown),
  jonah: portrait(linden.light, orange, skins.light, 'short', hairs.brown),
  tess: portrait('#ffe9c9', softViolet, skins.warm, 'bob', hairs.blond),
  amina: portrait(mist, coral, skins.dark, 'buns', hairs.black),
  yuki: portrait(ice.light, green, skins.warm, 'bob', hairs.black),
  emil: portrait('#ffe0d8', ice.middle, skins.light, 'curls', hairs.red),
  ines: portrait('#fff4b8', leaf, skins.brown, 'curls', hairs.black),
  nora: portrait('#e6f5e9', deepViolet, skins.light, 'bob', hairs.brown),
  priya: portrait(lilac, orange, skins.brown, 'long', hairs.black),
  hana: portrait(mist, ice.dark, skins.warm, 'short', hairs.black),
}

/**
 * The table top begins at y 400 and is drawn before `things`, so objects that stand on it need
 * their lower edge below that line.
 */
const table = (things: Shape[]) =>
  drawing(800, 560, [
    box(0, 0, 800, 560, 0, '#f4efe6'),
    box(60, 40, 210, 190, 14, white),
    box(76, 56, 178, 158, 6, ice.light),
    box(0, 400, 800, 160, 0, cardboard.middle),
    box(0, 400, 800, 14, 0, cardboard.dark),
    ...things,
  ])

/**
 * The handle comes first so that the body hides its ends. The spout is at the upper left, at -88,
 * -126, so a negative turn pours. In `pouring`, a turn of -62 and a scale of 0.9 bring it to about
 * 423, 237, next to the start of the line of water at 446, 232. Move the jug and the line
 * together.
 */
const jug = (water: string): Shape[] => [
  {path: 'M58 -40H86A24 24 0 0 1 110 -16V20A24 24 0 0 1 86 44H56', line: lilac, width: 14},
  area('M-64 -110L-88 -126H64V60A34 34 0 0 1 30 94H-30A34 34 0 0 1 -64 60Z', white),
  area('M-50 0H50V58A24 24 0 0 1 26 82H-26A24 24 0 0 1 -50 58Z', water),
]

/**
 * Beads are 26 wide. In steps of 24 they overlap a little and look strung together, while the
 * single ones, 34 apart, have gaps.
 */
const bead = (x: number, y: number): Shape => disc(x, y, 13, yellow)

/** An otter in the water, 150 wide. Only the part above the water is drawn. */
export const swimmingOtter: Shape[] = [
  oval(0, 12, 74, 22, ice.dark, 0.35),
  area('M-62 14A62 40 0 0 1 62 14Z', '#7a4f38'),
  disc(-40, -18, 32, '#8c5d43'),
  disc(-62, -42, 9, '#7a4f38'),
  disc(-20, -44, 9, '#7a4f38'),
  disc(-52, -22, 4, ink),
  disc(-30, -22, 4, ink),
  oval(-41, -8, 16, 10, '#e6c9ae'),
  oval(-41, -12, 6, 4, ink),
]

/**
 * Keys become `lesson_pictures/...` in the export. In `beads` the picture shows the number 134: a
 * square of 100, three bars of ten and four single beads.
 */
const scenes: Record<string, Drawing> = {
  pouring: table([
    box(180, 404, 480, 30, 15, cardboard.light),
    at(290, 312, jug(ice.middle)),
    at(560, 220, jug(ice.middle), {turn: -62, scale: 0.9}),
    line('M446 232Q410 250 404 330', ice.middle, 14),
    at(440, 390, [box(-50, -24, 100, 40, 18, white)]),
  ]),
  tower: table(
    Array.from({length: 8}, (_, n): Shape => {
      // Sides shrink from 104 by 12 per box, down to 20 for the eighth. A tenth box would have a
      // negative side.
      const side = 104 - n * 12
      // Height of the boxes underneath, which repeats the formula for `side`, so change both
      // together. For n = 2 it is (104 + 92) * 0.82 = 160.72, and for n = 0 the list is empty and
      // the sum is 0.
      const below = Array.from({length: n}, (_, m) => 104 - m * 12).reduce((sum, each) => sum + each, 0) * 0.82
      // The tower stands at y 440. Odd boxes are 5 further to the right, so the stack looks built
      // by hand.
      return box(
        450 - side / 2 + (n % 2) * 5,
        440 - below - side * 0.82,
        side,
        side * 0.82,
        5,
        n % 2 ? coral : '#ffb3a3',
      )
    }),
  ),
  letters: table(
    [
      'M-30 24Q-44 -30 0 -30Q40 -30 30 30M30 -30V34',
      'M26 -28Q-28 -46 -24 -14Q-18 4 8 6Q34 12 22 30Q0 48 -30 28',
      'M-34 34V-30M-34 -6Q-16 -36 0 -10V34M0 -6Q18 -36 36 -10V34',
    ].map(
      (path, n): Shape =>
        at(
          280 + n * 170,
          300,
          [box(-70, -92, 140, 184, 12, [green, coral, softViolet][n] ?? green), line(path, '#f6e2b8', 18)],
          {
            turn: [-5, 2, 6][n] ?? 0,
          },
        ),
    ),
  ),
  beads: table([
    ...Array.from({length: 100}, (_, n) => bead(150 + (n % 10) * 24, 210 + Math.floor(n / 10) * 24)),
    ...[0, 1, 2].flatMap(bar => Array.from({length: 10}, (_, n) => bead(450 + bar * 40, 210 + n * 24))),
    ...[0, 1, 2, 3].map(n => bead(600 + (n % 2) * 34, 392 + Math.floor(n / 2) * 34)),
  ]),
  flower: table([
    line('M420 470Q440 330 420 210', leaf, 16),
    area('M428 380Q520 300 560 330Q520 400 428 400Z', leaf),
    ...[0, 72, 144, 216, 288].map((turn): Shape => at(420, 190, [oval(0, -62, 34, 58, coral)], {turn})),
    disc(420, 190, 34, yellow),
    ...[0, 1, 2].map((n): Shape => at(610 + n * 56, 440, [oval(0, 0, 20, 34, coral)], {turn: 70 - n * 40})),
  ]),
  timeline: table([
    box(40, 250, 720, 120, 8, white),
    ...[ice.middle, ice.dark, leaf, green, yellow, orange].map(
      (colour, n): Shape => box(56 + n * 108, 266, 104, 88, 4, colour),
    ),
    box(704, 266, 14, 88, 2, coral),
    disc(108, 310, 14, white),
    oval(216, 310, 30, 16, white),
    line('M300 330Q324 280 350 320', white, 10),
    at(430, 310, [oval(0, 0, 30, 18, white), disc(32, -12, 12, white)]),
  ]),
  creek: drawing(800, 560, [
    box(0, 0, 800, 560, 0, ice.light),
    at(190, 110, cloud(white)),
    area('M0 250Q200 180 400 240T800 220V560H0Z', green),
    area('M0 380Q220 320 420 390T800 370V560H0Z', ice.middle),
    box(90, 250, 620, 26, 8, cardboard.dark),
    ...[130, 290, 450, 610].map((x): Shape => box(x, 200, 18, 150, 6, cardboard.middle)),
    box(90, 196, 620, 16, 8, cardboard.middle),
    ...[300, 470].map((x, n) => at(x, 440 + n * 24, swimmingOtter)),
  ]),
}

/** 128 wide. */
export const otterFace: Shape[] = [
  disc(-53, -26, 11, '#7a4f38'),
  disc(53, -26, 11, '#7a4f38'),
  oval(0, 0, 62, 54, '#8c5d43'),
  disc(-26, -12, 7, ink),
  disc(26, -12, 7, ink),
  disc(-15, 18, 18, '#e6c9ae'),
  disc(15, 18, 18, '#e6c9ae'),
  oval(0, 2, 13, 9, ink),
  line('M-34 16L-62 10M-34 24L-60 28M34 16L62 10M34 24L60 28', '#f6e6d4', 3),
]

/**
 * Each T mirrors the bend before it, so one Q with its control point 26 higher is enough for a
 * wave that goes up and down in steps of 60.
 */
const otter: Drawing = drawing(480, 160, [
  at(80, 84, otterFace),
  ...[62, 106].map((y): Shape => line(`M180 ${y}Q210 ${y - 26} 240 ${y}T300 ${y}T360 ${y}T420 ${y}`, ice.dark, 14)),
])

/**
 * The prefixes keep people and scenes apart, so a person and a scene may share a name.
 */
export const schoolPictures: Record<string, Drawing> = {
  ...Object.fromEntries(Object.entries(people).map(([name, picture]) => [`people/${name}`, picture])),
  ...Object.fromEntries(Object.entries(scenes).map(([name, picture]) => [`lesson_pictures/${name}`, picture])),
  'school/otter': otter,
}
