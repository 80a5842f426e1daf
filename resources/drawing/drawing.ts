import {type Shape, svg} from './shapes.ts'

/** A picture: its size in pixels, and its content in the coordinates of `view` (x, y, width, height). */
export type Drawing = {
  width: number
  height: number
  view: [number, number, number, number]
  svg: string
  /** The maximum number of colours. Fewer colours make the file smaller. */
  colours?: number
}

export const drawing = (width: number, height: number, shapes: Shape[], colours?: number): Drawing => ({
  width,
  height,
  view: [0, 0, width, height],
  svg: svg(shapes),
  colours,
})

/** A square drawing with the origin in its centre. `side` is its length in the units of the shapes. */
export const squareDrawing = (pixels: number, shapes: Shape[] | string, {side = pixels} = {}): Drawing => ({
  width: pixels,
  height: pixels,
  view: [-side / 2, -side / 2, side, side],
  svg: typeof shapes === 'string' ? shapes : svg(shapes),
})
