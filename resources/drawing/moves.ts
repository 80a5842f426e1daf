import type {Keyframes, Point} from './lottie.ts'

/** Moves from `rest` to `away` and back within `frames`, so that the animation can repeat seamlessly. */
export const sway = <Value>(frames: number, rest: Value, away: Value): Keyframes<Value> => ({
  0: rest,
  [frames / 2]: away,
  [frames]: rest,
})

export const hopAt = (start: number, height: number): Keyframes<Point> => ({
  [start]: [0, 0],
  [start + 9]: [0, -height],
  [start + 18]: [0, 0],
})

/** Grows from nothing to full size, with a little bounce. The values are sizes in percent. */
export const pop = (start: number): Keyframes<number> => ({
  [start]: 0,
  [start + 10]: 112,
  [start + 16]: 96,
  [start + 22]: 100,
})

/** Grows a little and shrinks back. The values are sizes in percent. */
export const pulse = (start: number): Keyframes<number> => ({[start]: 100, [start + 8]: 114, [start + 18]: 100})
