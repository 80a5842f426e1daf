/*
 * Builds six animations for screens about sharing, help, roles and messages, mostly from the same
 * characters, phone and speech bubbles. Parts react to each other only through matching frame
 * numbers, so moving one keyframe usually means moving those of its partners too. Places that
 * follow from another part, such as the hearts' targets or the editing buttons, repeat that part's
 * position and scale as plain numbers, which have to be changed together. In `sending`, two low
 * clouds share the work: the second ends at 450, where the first begins, so the loop has no jump.
 */
import {coral, deepViolet, green, lilac, mist, orange, softViolet, violet, white, yellow} from '../colours.ts'
import {friend} from '../friends.ts'
import {animation, type Point, part} from '../lottie.ts'
import {hopAt, pop} from '../moves.ts'
import {area, at, box, disc, heart, line, oval, type Shape} from '../shapes.ts'
import {appScreen, bubble, check, cloud, grin, phone, plane, text, tileColours, tilePlace} from '../things.ts'

/**
 * `oval` takes radii, so the shadow is `width` wide and a ninth of that high: 900 gives 900 by
 * 100.
 */
const ground = (x: number, y: number, width: number) => oval(x, y, width / 2, width / 18, mist)

/**
 * `start` is the frame at which the heart for this friend leaves the phone. The heart arrives 36
 * frames later and is gone after 46, so the last start of 90 ends at frame 136, within the 150
 * frames. The friend's hop is set for `start + 34`, just before the arrival.
 */
const invited: [x: number, y: number, colour: string, height: number, start: number][] = [
  [130, 690, yellow, 130, 10],
  [740, 700, orange, 170, 50],
  [860, 716, green, 110, 90],
]

/** One character shares the app, and the others receive it. */
export const shareApp = animation({name: 'shareApp', width: 980, height: 780, frames: 150}, [
  part('ground', [ground(490, 706, 900)]),
  part('phone', [at(440, 360, [...phone([]), at(0, 10, grin(violet, 1.1))], {scale: 1.25})]),
  part('violet friend', [at(270, 700, friend(violet, {height: 190}), {scale: 1.2})], {shift: hopAt(0, 30)}),
  ...invited.map(([x, y, colour, height, start], n) =>
    part(`friend ${n + 1}`, [at(x, y, friend(colour, {height}), {scale: 1.15})], {shift: hopAt(start + 34, 40)}),
  ),
  ...invited.map(([x, y, , height, start], n) => {
    // The target is 60 above the friend's head, relative to the heart's origin at (440, 300). The
    // factor 1.15 has to match the scale at which the friends are drawn. For the first friend,
    // this gives -310 and 690 - 149.5 - 60 - 300 = 180.5.
    const end: Point = [x - 440, y - height * 1.15 - 60 - 300]
    // Halfway, the heart is 110 above its origin or its target, whichever is higher, so it flies
    // in an arc. The current targets are all below the origin, so the middle key of the first
    // heart is (-155, -110).
    return part(`heart ${n + 1}`, [at(440, 300, [area(heart, coral)], {scale: 0.5})], {
      pivot: [440, 300],
      shift: {[start]: [0, 0], [start + 18]: [end[0] / 2, Math.min(end[1], 0) - 110], [start + 36]: end},
      scale: {[start]: 0, [start + 10]: 100, [start + 36]: 100, [start + 46]: 0},
    })
  }),
])

const question: Shape[] = [line('M-16 -20A17 17 0 1 1 4 0Q0 4 0 14', white, 10), disc(0, 34, 6.5, white)]

/**
 * Drawn around the centre of the head, with the band ending in the middle of each ear cup. It
 * belongs to the same part as the helper, so both hop together.
 */
const headset = (): Shape[] => [
  {path: 'M-50 0A50 50 0 0 1 50 0', line: yellow, width: 12},
  box(-62, -16, 24, 44, 12, yellow),
  box(38, -16, 24, 44, 12, yellow),
  {path: 'M50 26Q46 50 24 50', line: yellow, width: 7},
]

/** One character asks a question, and another answers. */
export const help = animation({name: 'help', width: 900, height: 460, frames: 180}, [
  part('ground', [ground(450, 418, 760)]),
  part('asker', [at(230, 414, friend(orange, {height: 140}), {scale: 1.25})], {shift: hopAt(10, 26)}),
  part('helper', [at(670, 414, friend(violet, {height: 180}), {scale: 1.25}), at(670, 252, headset(), {scale: 1.25})], {
    shift: hopAt(90, 26),
  }),
  part('question', [at(340, 130, [...bubble(150, 120, softViolet), at(0, -8, question)])], {
    pivot: [280, 190],
    scale: {...pop(8), 150: 100, 164: 0},
  }),
  part('answer', [at(540, 120, [...bubble(150, 120, green, 'right'), line('M-28 2L-8 22L30 -20', white, 15)])], {
    pivot: [610, 180],
    scale: {...pop(70), 158: 100, 172: 0},
  }),
])

/**
 * The origin is near the middle of the crown, so its place has to follow the friend's size. A
 * height of 210 at scale 1.45 puts the top of the head near y = 275, just where the lower edge of
 * the crown ends.
 */
const crown: Shape[] = [
  {path: 'M-40 20L-46 -22L-18 0L0 -34L18 0L46 -22L40 20Z', fill: yellow, line: yellow, width: 10},
  disc(0, 8, 6, orange),
]
/**
 * Each lens consists of two half circles, because a single SVG arc can't end where it starts. The
 * pupils are 2 to the right of the lens centres, so the friend looks towards the phone.
 */
const glasses: Shape[] = [
  {path: 'M-44 0A18 18 0 1 1 -8 0A18 18 0 1 1 -44 0Z', fill: '#ffffff', line: orange, width: 8},
  {path: 'M8 0A18 18 0 1 1 44 0A18 18 0 1 1 8 0Z', fill: '#ffffff', line: orange, width: 8},
  line('M-8 -4Q0 -10 8 -4', orange, 8),
  disc(-24, 1, 6, deepViolet),
  disc(28, 1, 6, deepViolet),
]

/** The crown and the editing buttons disappear, which leaves what members see. */
export const viewAsMember = animation({name: 'viewAsMember', width: 900, height: 640, frames: 210}, [
  part('ground', [ground(450, 586, 760)]),
  part('phone', [at(620, 300, phone(appScreen()), {scale: 1.05})]),
  ...tileColours.map((_, n) => {
    const [x, y] = tilePlace(n)
    // `tilePlace` is relative to the phone, so the position and scale of the phone part are
    // applied here again. The offset of 38 leads from the middle of a tile to its upper right: a
    // tile at (0, 0) would get its button at (659.9, 260.1).
    const corner: Point = [620 + (x + 38) * 1.05, 300 + (y - 38) * 1.05]
    // The buttons shrink one after another, 3 frames apart. The first is gone from frame 60 to
    // 160, which covers the time when the glasses are on and the crown is away.
    return part(
      `edit ${n + 1}`,
      [disc(...corner, 17, deepViolet), line(`M${corner[0] - 6} ${corner[1]}H${corner[0] + 6}`, white, 5)],
      {
        pivot: corner,
        scale: {[50 + n * 3]: 100, [60 + n * 3]: 0, [160 + n * 3]: 0, [172 + n * 3]: 100},
      },
    )
  }),
  part('friend', [at(260, 580, friend(violet, {height: 210}), {scale: 1.45})]),
  part('glasses', [at(260, 342, glasses, {scale: 1.5})], {
    shift: {40: [0, -80], 62: [0, 0], 150: [0, 0], 168: [0, -80]},
    opacity: {40: 0, 54: 100, 154: 100, 168: 0},
  }),
  part('crown', [at(260, 246, crown, {scale: 1.3})], {
    pivot: [260, 250],
    shift: {20: [0, 0], 46: [0, -130], 160: [0, -130], 186: [0, 0]},
    opacity: {30: 100, 46: 0, 160: 0, 172: 100},
  }),
])

/**
 * Each line crosses the picture to the left in 40 frames and is transparent at both ends. A start
 * above 80 would run past the 120 frames and cut the line off while it is visible.
 */
const winds: [y: number, length: number, start: number][] = [
  [250, 130, 0],
  [330, 210, 26],
  [430, 260, 58],
  [500, 150, 12],
  [300, 120, 74],
]

/** A paper plane carries a message. */
export const sending = animation({name: 'sending', width: 900, height: 760, frames: 120}, [
  // The clouds fade before they reach the edge of the canvas, where they would be cut off.
  part('back cloud', [at(0, 210, cloud(mist), {scale: 1.1})], {
    shift: {0: [1040, 0], 120: [-140, 0]},
    opacity: {0: 0, 25: 0, 40: 100, 80: 100, 95: 0, 120: 0},
    isLinear: true,
  }),
  part('low cloud', [at(0, 610, cloud(mist), {scale: 1.5})], {
    shift: {0: [450, 0], 60: [-200, 0]},
    opacity: {0: 100, 15: 100, 28: 0, 60: 0},
    isLinear: true,
    visibleUntil: 60,
  }),
  part('next low cloud', [at(0, 610, cloud(mist), {scale: 1.5})], {
    shift: {60: [1100, 0], 120: [450, 0]},
    opacity: {60: 0, 92: 0, 105: 100, 120: 100},
    isLinear: true,
    visibleFrom: 60,
  }),
  ...winds.map(([y, length, start], n) =>
    part(`wind ${n + 1}`, [line(`M0 ${y}H${length}`, lilac, 9)], {
      shift: {[start]: [420, 0], [start + 40]: [-160, 0]},
      opacity: {[start]: 0, [start + 12]: 100, [start + 40]: 0},
      isLinear: true,
    }),
  ),
  part('plane', [at(480, 380, plane(softViolet, violet, deepViolet), {scale: 2.3})], {
    pivot: [480, 380],
    shift: {0: [0, 0], 30: [16, -34], 60: [0, 0], 90: [-12, 28], 120: [0, 0]},
    turn: {0: 0, 30: -5, 60: 0, 90: 5, 120: 0},
  }),
])

/** An empty inbox. */
export const inboxEmpty = animation({name: 'inboxEmpty', width: 900, height: 760, frames: 120}, [
  part('ground', [ground(450, 690, 760)]),
  part('sun', [disc(450, 330, 230, yellow)], {pivot: [450, 330], scale: {0: 70, 50: 100}}),
  part('flap', [{path: 'M242 440L450 300L658 440L450 560Z', fill: deepViolet, line: deepViolet, width: 24}]),
  part(
    'letter',
    [box(300, 210, 300, 380, 24, white), ...text(340, 256, [220, 150], lilac, 16), at(450, 396, check(green, 52))],
    {shift: {0: [0, 92], 46: [0, -14], 58: [0, 0]}},
  ),
  part('envelope', [
    area('M230 440L450 570L670 440V660A28 28 0 0 1 642 688H258A28 28 0 0 1 230 660Z', violet),
    at(450, 628, grin(white, 0.46)),
  ]),
  part('orange friend', [at(140, 690, friend(orange, {height: 150}), {scale: 1.1})], {shift: hopAt(62, 40)}),
  part('green friend', [at(770, 692, friend(green, {height: 120}), {scale: 1.1})], {shift: hopAt(70, 40)}),
])

const waves = (radius: number) =>
  [-1, 1].map(side => {
    // 0.82 and 0.57 are roughly the cosine and sine of 35 degrees, so the ends of the arc lie on a
    // circle around (511, 230), and waves of different radii stay concentric. A radius of 190
    // gives x = 666.8 on the right, and y from 121.7 to 338.3.
    const [x, y] = [511 + side * radius * 0.82, radius * 0.57]
    // The sweep flag is mirrored along with `side`, so that both arcs bulge away from the phone.
    return line(`M${x} ${230 - y}A${radius} ${radius} 0 0 ${side > 0 ? 1 : 0} ${x} ${230 + y}`, lilac, 12)
  })

/**
 * Characters around a ringing phone. When the user taps this animation, the app plays another one over it:
 * `textsAndCalls1`, `textsAndCalls2` or `textsAndCalls3`.
 */
export const textsAndCalls = animation({name: 'textsAndCalls', width: 1022, height: 624, frames: 150}, [
  part('ground', [ground(511, 570, 760)]),
  part('phone', [at(511, 320, [...phone([]), at(0, 20, grin(violet, 1.05))], {scale: 0.98})], {
    pivot: [511, 560],
    turn: {0: 0, 6: -3, 12: 3, 18: -3, 24: 3, 30: 0, 150: 0},
  }),
  part('inner wave', waves(190), {opacity: {0: 0, 10: 100, 40: 0}}),
  part('outer wave', waves(240), {opacity: {8: 0, 18: 100, 48: 0}}),
  part('violet friend', [at(280, 566, friend(violet, {height: 180}), {scale: 1.15})], {shift: hopAt(44, 30)}),
  part('yellow friend', [at(740, 566, friend(yellow, {height: 140}), {scale: 1.15})], {shift: hopAt(54, 30)}),
])
