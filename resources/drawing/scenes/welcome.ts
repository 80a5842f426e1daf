/*
 * Builds three animations for the welcome screen: a scene of characters around a phone, flowers
 * that shoot up on a tap, and an arrow. Movement is given per part, so whatever moves on its own
 * has to be a part of its own, with a pivot in the coordinates of the whole picture.
 */
import {deepViolet, green, leaf, lilac, mist, orange, violet, white, yellow} from '../colours.ts'
import {friend} from '../friends.ts'
import {animation, part} from '../lottie.ts'
import {hopAt, pulse, sway} from '../moves.ts'
import {at, disc, line, oval, type Shape} from '../shapes.ts'
import {appBar, cloud, phone, school, tile, tileColours, tilePlace} from '../things.ts'

const phoneAt: [number, number] = [530, 590]

/**
 * Characters gather around their app. The bottom of the picture is hidden below the edge of the screen: up to a tenth,
 * depending on the screen's shape.
 */
export const platformWelcome = animation({name: 'platformWelcome', width: 1060, height: 1000, frames: 180}, [
  part('sun', [disc(800, 300, 70, yellow)], {pivot: [800, 300], scale: sway(180, 100, 108)}),
  part('left cloud', [at(180, 330, cloud(mist))], {shift: sway(180, [0, 0], [36, 0])}),
  part('right cloud', [at(900, 430, cloud(mist), {scale: 0.7})], {shift: sway(180, [0, 0], [-30, 0])}),
  part('far hills', [oval(300, 1040, 270, 400, mist), oval(790, 1040, 240, 350, mist)]),
  part('school', [at(270, 610, school(), {scale: 0.62})]),
  part('near hill', [oval(530, 1110, 530, 380, green)]),
  part('phone', [at(...phoneAt, phone(appBar()))]),
  ...tileColours.map((colour, n) => {
    // `tilePlace` counts from the phone's centre, hence the sum with `phoneAt`. For n = 3 it gives
    // 52, 14, which is 582, 604 in the scene. The same point is the pivot, so the tile swells
    // around its own middle, and 12 more per tile makes the pulses follow one another.
    const [x, y] = tilePlace(n)
    const place: [number, number] = [phoneAt[0] + x, phoneAt[1] + y]
    return part(`tile ${n + 1}`, [at(...place, tile(colour))], {pivot: place, scale: pulse(20 + n * 12)})
  }),
  part('violet friend', [at(288, 872, friend(violet, {height: 180}), {scale: 1.1})], {shift: hopAt(100, 46)}),
  part('orange friend', [at(180, 914, friend(orange, {height: 125}), {scale: 0.9})], {shift: hopAt(112, 34)}),
  part('yellow friend', [at(768, 868, friend(yellow, {height: 150}), {scale: 1.1})], {shift: hopAt(124, 46)}),
  part('lilac friend', [at(880, 914, friend(lilac, {height: 115}), {scale: 0.9})], {shift: hopAt(136, 34)}),
])

/**
 * The stem starts at y 420, the bottom edge, and bends 10 to the left and then to the right. The
 * petals are one disc turned in steps of 72 degrees around the stem's upper end, and the middle
 * comes last to cover their inner edges.
 */
const flower = (x: number, stem: number, colour: string): Shape[] => [
  line(`M${x} 420C${x - 10} ${420 - stem / 3} ${x + 10} ${420 - (stem * 2) / 3} ${x} ${420 - stem}`, leaf, 12),
  ...[0, 72, 144, 216, 288].map(turn => at(x, 420 - stem, [disc(0, -24, 20, colour)], {turn})),
  disc(x, 420 - stem, 15, deepViolet),
]

/**
 * `start` is the frame in which a flower begins to grow. Its last key is 46 frames later, so the
 * latest one, 10, ends at 56 of 70. Each `x` also names a part, so keep them different.
 */
const flowers: [x: number, stem: number, colour: string, start: number][] = [
  [110, 170, yellow, 6],
  [230, 250, orange, 0],
  [360, 200, white, 10],
  [490, 270, yellow, 4],
]

/** Flowers that grow at the bottom of the screen when the user taps the scene, and stay. */
export const platformWelcomeTap = animation(
  {name: 'platformWelcomeTap', width: 600, height: 420, frames: 70},
  flowers.map(([x, stem, colour, start]) =>
    part(`flower ${x}`, flower(x, stem, colour), {
      pivot: [x, 420],
      scale: {[start]: 0, [start + 20]: 110, [start + 30]: 96, [start + 40]: 100},
      turn: {[start]: -14, [start + 22]: 6, [start + 34]: -3, [start + 46]: 0},
    }),
  ),
)

const curl = [
  'M28 24C78 42 104 74 111 103C118 132 104 159 74 168C54 173 42 164 40 154C37 144 44 132 62 132',
  'C87 133 101 162 104 204C106 245 97 298 76 346',
]
/**
 * Goes on from 76 346, where `curl` ends. It runs to one end of the arrowhead and back along the
 * same curve before it draws the other side, so the arrow stays a single stroke without a second
 * M.
 */
const tip = [
  'C70 338 64 331 57 324C50 317 43 310 34 302C43 310 50 317 57 324C64 331 70 338 76 346',
  'C80 336 86 326 93 318C100 310 109 302 120 296',
]

/** An arrow that draws itself. The welcome screen finds its layer by name to change the colour. */
export const arrow = animation({name: 'arrow', width: 134, height: 375, frames: 160, rate: 60, version: '5.6.6'}, [
  part('surface11095', [at(0, 0, [line([...curl, ...tip].join(''), '#3b8cde', 9)], {scale: 0.75})], {
    size: [133.09, 133.33],
    drawnPercent: {0: 0, 66: 100},
    ease: [0.5, 0, 0.27, 1],
    visibleUntil: 264,
  }),
])
