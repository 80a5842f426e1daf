import {coral, red, white} from '../colours.ts'
import {animation, part} from '../lottie.ts'
import {disc} from '../shapes.ts'

/** Something new waits here: a dot that sends out a ring. */
export const pulse = animation({name: 'pulse', width: 100, height: 100, frames: 48}, [
  part('ring', [disc(50, 50, 46, coral)], {
    pivot: [50, 50],
    scale: [
      [0, 40],
      [38, 100],
    ],
    fade: [
      [0, 100],
      [38, 0],
    ],
  }),
  part('dot', [disc(50, 50, 23, white), disc(50, 50, 18, red)], {
    pivot: [50, 50],
    scale: [
      [0, 100],
      [9, 112],
      [26, 100],
    ],
  }),
])
