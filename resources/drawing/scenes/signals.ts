import {coral, red, violet, white, yellow} from '../colours.ts'
import {animation, part} from '../lottie.ts'
import {sway} from '../moves.ts'
import {at, disc, line} from '../shapes.ts'
import {cloud} from '../things.ts'

// In `scale`, `opacity`, `turn` and `shift`, the keys are frame numbers.

const middle: [number, number] = [50, 50]

/** Marks something new: a dot with a spreading ring. */
export const pulse = animation({name: 'pulse', width: 100, height: 100, frames: 48}, [
  part('ring', [disc(50, 50, 46, coral)], {pivot: middle, scale: {0: 40, 38: 100}, opacity: {0: 100, 38: 0}}),
  part('dot', [disc(50, 50, 23, white), disc(50, 50, 18, red)], {pivot: middle, scale: {0: 100, 9: 112, 26: 100}}),
])

/** Marks a hint. It is played at double speed. */
export const hintBadge = animation({name: 'hintBadge', width: 100, height: 100, frames: 150}, [
  part('ring', [disc(50, 50, 47, violet)], {pivot: middle, scale: {0: 70, 60: 100}, opacity: {0: 45, 60: 0}}),
  part('badge', [disc(50, 50, 33, violet), disc(50, 36, 5, yellow), line('M50 50V66', yellow, 9)], {
    pivot: middle,
    scale: {0: 100, 14: 110, 40: 100},
    turn: {0: 0, 10: -12, 24: 10, 36: -5, 48: 0},
  }),
])

/** An arrow rises into a cloud again and again. */
export const upload = animation({name: 'upload', width: 400, height: 300, frames: 60}, [
  part('cloud', [at(200, 168, cloud(violet), {scale: 1.45})], {shift: sway(60, [0, 0], [0, -6])}),
  part('arrow', [line('M200 222V158M172 182L200 154L228 182', white, 16)], {
    shift: {0: [0, 6], 24: [0, -8], 40: [0, -8], 58: [0, -34]},
    opacity: {0: 0, 14: 100, 40: 100, 54: 0},
  }),
])
