import {type Shape, svg} from './shapes.ts'

/** One picture: its size in pixels and what stands in it, in units of its `view` (x, y, width, height). */
export type Drawing = {
  width: number
  height: number
  view: [number, number, number, number]
  svg: string
  /** As many are enough for a small one. */
  colours?: number
}

export const drawing = (width: number, height: number, shapes: Shape[], colours?: number): Drawing => ({
  width,
  height,
  view: [0, 0, width, height],
  svg: svg(shapes),
  colours,
})

/** A drawing around its middle, `side` units across, put out `size` pixels large. */
export const square = (size: number, side: number, shapes: Shape[] | string): Drawing => ({
  width: size,
  height: size,
  view: [-side / 2, -side / 2, side, side],
  svg: typeof shapes === 'string' ? shapes : svg(shapes),
})
