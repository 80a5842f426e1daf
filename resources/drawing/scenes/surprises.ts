import {coral, deepViolet, green, lilac, mist, orange, softViolet, violet, white, yellow} from '../colours.ts'
import {drawing} from '../drawing.ts'
import {friend} from '../friends.ts'
import {animation, type Keyframes, type Point, sprite} from '../lottie.ts'
import {area, at, box, disc, heart, line, oval, type Shape} from '../shapes.ts'
import {bubble, check, envelope, grin} from '../things.ts'

/** The parts that differ between the three animations. */
type Cast = {
  friends: [string, string]
  /** Content of the speech bubble. */
  words: Shape[]
  spark: string
  screen: Shape[]
  balloon: string
  /** The phone swings around this point, which is below the phone. */
  swing?: Point
}

const [shadowLeft, shadowTop] = [113, 500]
/** Converts a position in the animation to one relative to the shadow. */
const relativeToShadow = (x: number, y: number): Point => [x - shadowLeft, y - shadowTop]

/** The scale of a picture that appears, alternates `times` times between two sizes and disappears. */
function wobble(start: number, times: number, [rest, away]: [Point, Point]): Keyframes<Point> {
  const step = (96 - start) / times
  const beats = Array.from({length: times}, (_, n) => [Math.round(start + 12 + n * step), n % 2 ? away : rest])
  return {[start]: [0, 0], [start + 7]: [112, 112], ...Object.fromEntries(beats), 112: [108, 108], 119: [0, 0]}
}

const swinging = {
  4: 32,
  16: -3,
  22: 2,
  ...Object.fromEntries(Array.from({length: 12}, (_, n) => [30 + n * 5, n % 2 ? 1.2 : -1.2])),
  98: -3,
  112: 32,
}

/**
 * One of the short animations that play over the animation `textsAndCalls` when it is tapped. All three have the same
 * structure. Four of their six pictures are attached to the shadow, so their positions are relative to it.
 */
const surprise = (name: string, {friends: [tall, small], swing = [72, 700], ...cast}: Cast) =>
  animation({name, width: 1022, height: 624, frames: 120, rate: 29.97, version: '5.5.7'}, [
    sprite('shadow', drawing(54, 25, [oval(27, 12.5, 27, 12, mist)]), {position: [shadowLeft, shadowTop]}),
    sprite(
      'phone',
      drawing(144, 185, [
        line('M14 60Q2 92 14 124M130 60Q142 92 130 124', lilac, 7),
        box(28, 2, 88, 181, 20, deepViolet),
        box(35, 10, 74, 165, 14, white),
        at(72, 92, cast.screen),
      ]),
      {parent: 'shadow', position: relativeToShadow(806, 220), pivot: swing, turn: swinging},
    ),
    sprite(
      'friends',
      drawing(175, 160, [
        at(132, 160, friend(small, {height: 120}), {scale: 0.84}),
        at(60, 160, friend(tall, {height: 136}), {scale: 1.14}),
      ]),
      {
        parent: 'shadow',
        position: relativeToShadow(52, 352),
        pivot: [88, 160],
        scale: wobble(0, 37, [
          [100, 100],
          [103, 95],
        ]),
      },
    ),
    sprite('words', drawing(105, 93, [at(52, 36, bubble(101, 70, violet)), at(52, 36, cast.words)]), {
      parent: 'shadow',
      position: relativeToShadow(150, 246),
      pivot: [14, 90],
      scale: wobble(8, 36, [
        [100, 100],
        [104, 104],
      ]),
    }),
    sprite(
      'spark',
      drawing(13, 15, [area('M6.5 0Q7.5 6.5 13 7.5Q7.5 8.5 6.5 15Q5.5 8.5 0 7.5Q5.5 6.5 6.5 0Z', cast.spark)]),
      {
        parent: 'shadow',
        position: relativeToShadow(60, 300),
        pivot: [6.5, 7.5],
        scale: {20: 0, 34: 260, 48: 60, 66: 260, 84: 60, 100: 0},
        visibleUntil: 123,
      },
    ),
    sprite(
      'balloon',
      drawing(165, 218, [
        line('M82 158Q70 176 82 190T82 216', softViolet, 4),
        area('M70 166L82 148L94 166Z', cast.balloon),
        oval(82, 78, 68, 77, cast.balloon),
        at(82, 74, grin(cast.balloon === yellow ? deepViolet : white, 0.5)),
      ]),
      {
        position: [0, 90],
        pivot: [82, 109],
        shift: {6: [-180, 120], 40: [250, 10], 76: [600, 40], 114: [1040, -180]},
        turn: {6: 14, 40: -8, 76: 8, 114: 16},
      },
    ),
  ])

const dots = [-24, 0, 24].map(x => disc(x, 0, 8, white))

export const textsAndCalls1 = surprise('textsAndCalls1', {
  friends: [orange, green],
  words: dots,
  spark: yellow,
  screen: grin(violet, 0.42),
  balloon: coral,
  swing: [72, 640],
})

export const textsAndCalls2 = surprise('textsAndCalls2', {
  friends: [coral, yellow],
  words: [at(0, 2, [area(heart, coral)], {scale: 0.36})],
  spark: coral,
  screen: [at(0, 0, envelope(lilac, violet), {scale: 0.44})],
  balloon: violet,
})

export const textsAndCalls3 = surprise('textsAndCalls3', {
  friends: [green, softViolet],
  words: check(green, 24),
  spark: green,
  screen: [at(0, 0, [area(heart, coral)], {scale: 0.44})],
  balloon: yellow,
})
