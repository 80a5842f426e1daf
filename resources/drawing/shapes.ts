// Basic shapes of all drawings. They are rendered as pictures (`svg`) or animations (`lottie.ts`). The first shape of a
// list is at the back.

/** An SVG path with absolute commands. `fill` and `line` are colours, `width` is the width of the line. */
type Path = {path: string; fill?: string; line?: string; width?: number; opacity?: number}
export type Shape = Path | Group
/** `turn` is in degrees. */
type Group = {shapes: Shape[]; x: number; y: number; scale: number; turn: number; opacity?: number}

export const area = (path: string, fill: string, opacity?: number): Path => ({path, fill, opacity})

export const line = (path: string, colour: string, width: number, opacity?: number): Path => ({
  path,
  line: colour,
  width,
  opacity,
})

export const oval = (x: number, y: number, rx: number, ry: number, fill: string, opacity?: number) =>
  area(`M${x} ${y - ry}A${rx} ${ry} 0 0 1 ${x} ${y + ry}A${rx} ${ry} 0 0 1 ${x} ${y - ry}Z`, fill, opacity)

export const disc = (x: number, y: number, radius: number, fill: string, opacity?: number) =>
  oval(x, y, radius, radius, fill, opacity)

export function box(x: number, y: number, w: number, h: number, radius: number, fill: string, opacity?: number) {
  const r = Math.min(radius, w / 2, h / 2)
  const corner = (endX: number, endY: number) => `A${r} ${r} 0 0 1 ${endX} ${endY}`
  const path = [
    `M${x + r} ${y}H${x + w - r}${corner(x + w, y + r)}`,
    `V${y + h - r}${corner(x + w - r, y + h)}`,
    `H${x + r}${corner(x, y + h - r)}`,
    `V${y + r}${corner(x + r, y)}Z`,
  ]
  return area(path.join(''), fill, opacity)
}

/** 132 wide, with its centre at 0, 0. */
export const heart =
  'M0 62C-30 38 -66 14 -66 -20C-66 -44 -48 -58 -30 -58C-16 -58 -6 -50 0 -38C6 -50 16 -58 30 -58C48 -58 66 -44 66 -20C66 14 30 38 0 62Z'

/** A group of shapes, drawn around 0, 0 and placed at x, y. */
export const at = (
  x: number,
  y: number,
  shapes: Shape[],
  {scale = 1, turn = 0, opacity}: {scale?: number; turn?: number; opacity?: number} = {},
): Shape => ({shapes, x, y, scale, turn, opacity})

export function svg(shapes: Shape[]): string {
  return shapes
    .map(shape => {
      const opacity = shape.opacity === undefined ? '' : ` opacity="${shape.opacity}"`
      if ('shapes' in shape) {
        const place = `translate(${shape.x} ${shape.y}) rotate(${shape.turn}) scale(${shape.scale})`
        return `<g transform="${place}"${opacity}>${svg(shape.shapes)}</g>`
      }
      const stroke = shape.line
        ? ` stroke="${shape.line}" stroke-width="${shape.width}" stroke-linecap="round" stroke-linejoin="round"`
        : ''
      return `<path d="${shape.path}" fill="${shape.fill ?? 'none'}"${stroke}${opacity}/>`
    })
    .join('')
}
