/*
 * Builds one looping animation from two moving carriers, `circle` and `girl`, which have no shapes
 * of their own. The tools take their orbit from the first, while the trunk and head take the slow
 * rise and fall from the second and add small movements of their own. The constants are evaluated
 * on import, so `breath` and `both` have to stand above `trunk`.
 */
import {cardboard, coral, deepViolet, green, mist, orange, softViolet, violet, white, yellow} from '../colours.ts'
import {animation, group, type Keyframes, type Point, part} from '../lottie.ts'
import {area, at, disc, line, oval, type Shape} from '../shapes.ts'
import {tile} from '../things.ts'

const frames = 480
const [skin, shade] = [cardboard.light, cardboard.middle]

/** Alternates between two values every `pace` frames. */
function alternating<Value>(one: Value, other: Value, pace = 30): Keyframes<Value> {
  // `frames / pace` has to be an even whole number, so that the last key falls on the last frame
  // and repeats `one`; otherwise the loop jumps. With a pace of 120, the keys are 0, 120, 240, 360
  // and 480, and n = 4 gives `one` again.
  return Object.fromEntries(Array.from({length: frames / pace + 1}, (_, n) => [n * pace, n % 2 ? other : one]))
}

/**
 * Negative y is up. The shadow uses the same pace of 120, so it is smallest when the girl is
 * highest.
 */
const breath = (rise: number) => alternating<Point>([0, 0], [0, -rise], 120)

/** Draws the shapes on both sides of the body. */
const both = (half: (side: number) => Shape[]) => [-1, 1].flatMap(half)

const legs = [
  line('M470 792L288 838', orange, 104),
  line('M554 792L736 838', orange, 104),
  line('M736 846L470 868', orange, 92),
  line('M288 846L556 868', orange, 92),
  line('M604 872L650 868', skin, 56),
  line('M330 806Q470 812 576 828', cardboard.dark, 7),
]

const trunk = [
  part('body', [area('M392 540Q512 490 632 540L606 690L622 800Q512 850 402 800L418 690Z', violet)]),
  part('legs', legs),
  part(
    'forearms',
    both(side => [
      line(`M${512 + side * 152} 664L${512 + side * 204} 776`, skin, 48),
      disc(512 + side * 206, 790, 32, skin),
    ]),
  ),
  part(
    'arms',
    both(side => [line(`M${512 + side * 116} 540L${512 + side * 152} 660`, violet, 70)]),
    {shift: breath(5)},
  ),
  part('shoulders', [line('M404 534Q512 500 620 534', violet, 84)], {shift: breath(7)}),
]

const closedEye = (x: number) => line(`M${x - 22} 338Q${x} 360 ${x + 22} 338`, deepViolet, 10)

/**
 * The two hair parts turn in opposite directions at the same frames, so they swing against each
 * other.
 */
const head = [
  part(
    'long hair',
    [
      area(
        'M372 330A140 140 0 0 1 652 330C656 400 676 440 660 496Q512 536 364 496C348 440 368 400 372 330Z',
        deepViolet,
      ),
    ],
    {
      pivot: [512, 250],
      turn: alternating(-2.5, 2.5),
    },
  ),
  part('neck', [line('M512 440V500', shade, 68)]),
  part('head', [
    disc(512, 336, 122, skin),
    closedEye(464),
    closedEye(560),
    disc(434, 376, 17, coral, 0.5),
    disc(590, 376, 17, coral, 0.5),
    line('M484 390Q512 414 540 390', deepViolet, 10),
  ]),
  part(
    'hair',
    [
      disc(512, 172, 54, deepViolet),
      area(
        'M384 344C370 250 430 196 512 196S654 250 640 344C618 320 590 290 574 262C520 308 440 318 384 344Z',
        deepViolet,
      ),
      line('M474 210Q512 224 550 210', yellow, 15),
    ],
    {pivot: [512, 330], turn: alternating(2.5, -2.5)},
  ),
]

const middle: Point = [512, 500]
const orbit = 425

const star = [area('M0 -30L9 -10L30 -8L14 7L18 28L0 17L-18 28L-14 7L-30 -8L-9 -10Z', white)]
const tools: [colour: string, sign: Shape[]][] = [
  [yellow, [line('M-20 2L-6 16L22 -14', deepViolet, 11)]],
  [green, [disc(0, -12, 12, white), area('M-24 24Q-24 4 0 4Q24 4 24 24Z', white)]],
  [coral, star],
  [softViolet, [line('M-20 -12H20M-20 4H20M-20 20H4', white, 9)]],
  [orange, [line('M0 -20V20M-20 0H20', white, 11)]],
]

/** A meditating woman floats while admin tools circle around her. */
export const adminHeader = animation(
  {name: 'girl-meditating', width: 1024, height: 1024, frames, rate: 60, version: '5.5.7'},
  [
    part('shadow', [oval(512, 984, 220, 24, mist)], {pivot: [512, 984], scale: alternating(100, 84, 120)}),
    part('circle', [], {pivot: middle, turn: {0: 0, [frames]: 360}, isLinear: true}),
    ...tools.map(([colour, sign], n) => {
      const angle = (n / tools.length) * 2 * Math.PI
      // Since y grows downwards, the tools are laid out clockwise from the right: the first is at
      // (937, 500), the second near (643, 904).
      const place: Point = [middle[0] + Math.cos(angle) * orbit, middle[1] + Math.sin(angle) * orbit]
      // The tool turns back around its own centre as fast as the circle turns forward, which keeps
      // its sign upright. At frame 120, 90 and -90 degrees cancel out. Both turns have to stay
      // linear and equally long.
      return part(`tool ${n + 1}`, [at(...place, [...tile(colour), ...sign], {scale: 1.25})], {
        parent: 'circle',
        pivot: place,
        turn: {0: 0, [frames]: -360},
        isLinear: true,
      })
    }),
    part('girl', [], {shift: breath(34)}),
    group('girl below', trunk, {parent: 'girl'}),
    group('girl above', head, {parent: 'girl', shift: breath(8)}),
  ],
)
