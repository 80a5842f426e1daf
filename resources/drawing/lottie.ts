import type {Drawing} from './drawing.ts'
import type {Shape} from './shapes.ts'

// Converts the shapes of the drawings into Lottie animations for phones and browsers. Uses only features that all
// players support: shape layers, image layers, groups of layers, parent layers, transformations and trimmed paths.
//
// Lottie is a JSON format with short names. The most frequent ones are:
// - ty: type. Of a layer: 0 is a group of layers, 2 an image, 4 shapes. Of a shape: "gr" is a group, "sh" a path, "fl"
//   a fill, "st" a stroke, "tm" a trimmed path and "tr" a transformation
// - ks: the transformation of a layer, or the points of a path
// - a, p, s, r, o: anchor point, position, scale, rotation and opacity in a transformation
// - a, k: whether a value is animated (1 or 0), and the value or its keyframes
// - t, s, h: time and value of a keyframe, and whether the value stays the same until the next keyframe
// - o, i: easing out of a keyframe, and into the next one
// - ip, op: the first frame, and the one after the last ("in point", "out point")

export type Point = [number, number]

/** Whether the path is closed, its corners, and the control points before and after each corner (relative to it). */
type Bezier = {c: boolean; v: Point[]; i: Point[]; o: Point[]}

/**
 * Keyframes by frame number, such as `{0: 100, 24: 118}`. The values between them are interpolated. If two keyframes
 * are only one frame apart, the value jumps.
 */
export type Keyframes<Value> = Record<number, Value>

type Ease = [number, number, number, number]

/** How a part of an animation is placed and moved. */
export type PartOptions = {
  /** Position without movement. `shift` is added to it. */
  position?: Point
  /** Centre of rotation and scaling. */
  pivot?: Point
  shift?: Keyframes<Point>
  scale?: Keyframes<number | Point>
  turn?: Keyframes<number>
  opacity?: Keyframes<number>
  /** How much of its lines is drawn, in percent. */
  drawnPercent?: Keyframes<number>
  /** Moves at a constant speed, without easing. */
  isLinear?: boolean
  /** Custom easing: the control points (x, y) for leaving a value and for reaching the next. */
  ease?: Ease
  /** Size in percent, unless `scale` animates it. */
  size?: Point
  /** The first frame in which the part is visible, and the first one in which it no longer is. */
  visibleFrom?: number
  visibleUntil?: number
  /** Name of the part to which this one is attached. It moves with that part. */
  parent?: string
}

type Layer = {name: string; shapes: Shape[]; sprite?: Drawing; inner?: Layer[]; part: PartOptions}

export const part = (name: string, shapes: Shape[], part: PartOptions = {}): Layer => ({name, shapes, part})

/** A part that shows a picture. The picture is embedded once, even if several parts use it. */
export const sprite = (name: string, sprite: Drawing, part: PartOptions): Layer => ({name, shapes: [], sprite, part})

/** Parts that move together. Their canvas has the size of the whole animation. */
export const group = (name: string, inner: Layer[], part: PartOptions = {}): Layer => ({name, shapes: [], inner, part})

const rounded = (value: number) => Math.round(value * 10) / 10

/** Converts an elliptical arc to Bézier curves of at most 90 degrees, which are nearly exact. */
function arcToCurves(from: Point, rx: number, ry: number, large: boolean, sweep: boolean, to: Point): Point[] {
  const dx = (from[0] - to[0]) / 2 / rx
  const dy = (from[1] - to[1]) / 2 / ry
  const half = Math.hypot(dx, dy)
  // As in SVG, radii that are too small to reach the end point are enlarged.
  const stretch = Math.max(1, half)
  const [a, b] = [rx * stretch, ry * stretch]
  const reach = Math.sqrt(Math.max(0, (stretch / half) ** 2 - 1)) * (large === sweep ? -1 : 1)
  const centre: Point = [(from[0] + to[0]) / 2 + reach * dy * rx, (from[1] + to[1]) / 2 - reach * dx * ry]
  const angle = ([x, y]: Point) => Math.atan2((y - centre[1]) / b, (x - centre[0]) / a)
  const start = angle(from)
  let span = angle(to) - start
  if (sweep && span <= 0) span += 2 * Math.PI
  if (!sweep && span >= 0) span -= 2 * Math.PI
  const pieces = Math.ceil(Math.abs(span) / (Math.PI / 2) - 0.001)
  const step = span / pieces
  const handle = (4 / 3) * Math.tan(step / 4)
  const points: Point[] = []
  for (let n = 0; n < pieces; n++) {
    const [p, q] = [start + n * step, start + (n + 1) * step]
    const spot = (t: number, side: number): Point => [
      centre[0] + a * (Math.cos(t) - side * handle * Math.sin(t)),
      centre[1] + b * (Math.sin(t) + side * handle * Math.cos(t)),
    ]
    points.push(spot(p, 1), spot(q, -1), spot(q, 0))
  }
  return points
}

/** Converts an SVG path to Bézier curves. Supports absolute commands (M L H V C S Q A Z) and arcs without rotation. */
function curvesFrom(path: string): Bezier[] {
  const subpaths: {closed: boolean; points: Point[]}[] = []
  for (const [, letter = '', rest = ''] of path.matchAll(/([A-Z])([^A-Z]*)/g)) {
    const numbers = (rest.match(/-?\d*\.?\d+/g) ?? []).map(Number)
    const next = () => numbers.shift() ?? 0
    const point = (): Point => [next(), next()]
    if (letter === 'M') subpaths.push({closed: false, points: [point()]})
    const current = subpaths.at(-1)
    if (!current) throw new Error(`A path starts with M: ${path}`)
    if (letter === 'Z') current.closed = true
    while (numbers.length > 0) {
      const last = current.points.at(-1) ?? [0, 0]
      const before = current.points.at(-2) ?? last
      const straightTo = (end: Point) => current.points.push(last, end, end)
      if (letter === 'M' || letter === 'L') straightTo(point())
      else if (letter === 'H') straightTo([next(), last[1]])
      else if (letter === 'V') straightTo([last[0], next()])
      else if (letter === 'C') current.points.push(point(), point(), point())
      else if (letter === 'S') current.points.push([2 * last[0] - before[0], 2 * last[1] - before[1]], point(), point())
      else if (letter === 'Q') {
        const bend = point()
        const end = point()
        const towards = ([x, y]: Point): Point => [x + ((bend[0] - x) * 2) / 3, y + ((bend[1] - y) * 2) / 3]
        current.points.push(towards(last), towards(end), end)
      } else if (letter === 'A') {
        const [rx, ry] = point()
        next()
        const [large, sweep] = [next() === 1, next() === 1]
        current.points.push(...arcToCurves(last, rx, ry, large, sweep, point()))
      } else throw new Error(`"${letter}" is not a path letter known here`)
    }
  }
  return subpaths.map(({closed, points}) => bezier(closed, points))
}

/** Converts a list of corners that has two control points between each corner and the next. */
function bezier(closed: boolean, points: Point[]): Bezier {
  const shape: Bezier = {c: closed, v: [], i: [], o: []}
  const handle = (from: Point, to: Point = from): Point => [rounded(to[0] - from[0]), rounded(to[1] - from[1])]
  for (const [n, corner] of points.entries()) {
    if (n % 3) continue
    shape.v.push([rounded(corner[0]), rounded(corner[1])])
    shape.i.push(handle(corner, points[n - 1]))
    shape.o.push(handle(corner, points[n + 1]))
  }
  const [first, last] = [shape.v[0], shape.v.at(-1)]
  if (closed && first && last && shape.v.length > 1 && Math.hypot(first[0] - last[0], first[1] - last[1]) < 0.05) {
    shape.v.pop()
    shape.o.pop()
    shape.i[0] = shape.i.pop() ?? [0, 0]
  }
  return shape
}

/** A value that doesn't change. */
const constant = <Value>(value: Value) => ({a: 0, k: value})

/** A value that changes with these keyframes. Without any, it stays at `rest`. */
function animated<Value>(
  keys: Keyframes<Value> | undefined,
  [outX, outY, inX, inY]: Ease,
  rest: number | number[],
  toNumbers: (value: Value) => number[],
) {
  if (!keys) return constant(rest)
  const easing = {o: {x: outX, y: outY}, i: {x: inX, y: inY}}
  const frames = Object.keys(keys).map(Number)
  const interpolation = (frame: number, next?: number) =>
    next === undefined ? {} : next - frame === 1 ? {h: 1} : easing
  return {
    a: 1,
    k: Object.values<Value>(keys).map((value, n) => {
      const frame = frames[n] ?? 0
      return {t: frame, s: toNumbers(value).map(rounded), ...interpolation(frame, frames[n + 1])}
    }),
  }
}

const colour = (hex: string) =>
  constant([1, 3, 5].map(n => Math.round((Number.parseInt(hex.slice(n, n + 2), 16) / 255) * 1000) / 1000).concat(1))

const transform = (x: number, y: number, scale: number, turn: number, opacity = 1) => ({
  ty: 'tr',
  p: constant([rounded(x), rounded(y)]),
  a: constant([0, 0]),
  s: constant([scale * 100, scale * 100]),
  r: constant(turn),
  o: constant(opacity * 100),
})

/** Converts shapes. Lottie paints the first one on top, while drawings list them from back to front. */
function shapeItems(shapes: Shape[], trim: object[]): object[] {
  return shapes.toReversed().map(shape => {
    if ('shapes' in shape) {
      const own = transform(shape.x, shape.y, shape.scale, shape.turn, shape.opacity)
      return {ty: 'gr', it: [...shapeItems(shape.shapes, trim), own]}
    }
    const paint = [
      ...(shape.line
        ? [{ty: 'st', c: colour(shape.line), w: constant(shape.width ?? 1), o: constant(100), lc: 2, lj: 2}]
        : []),
      ...(shape.fill ? [{ty: 'fl', c: colour(shape.fill), o: constant(100), r: 1}] : []),
    ]
    const paths = curvesFrom(shape.path).map(ks => ({ty: 'sh', ks: constant(ks)}))
    return {ty: 'gr', it: [...paths, ...trim, ...paint, transform(0, 0, 1, 0, shape.opacity)]}
  })
}

/** A picture that the animation contains. `draw.ts` replaces the drawing in `p` by its data URL. */
type Picture = {id: string; w: number; h: number; u: ''; p: Drawing; e: 1}
type Asset = Picture | {id: string; layers: object[]}

/** Creates an animation from its parts, listed from back to front. */
export function animation(
  {
    name,
    width,
    height,
    frames,
    rate = 30,
    version = '5.7.0',
  }: {name: string; width: number; height: number; frames: number; rate?: number; version?: string},
  parts: Layer[],
) {
  const assets: Asset[] = []
  const pictures = new Map<Drawing, string>()

  function idOf(drawing: Drawing) {
    const id = pictures.get(drawing) ?? `image_${pictures.size}`
    if (!pictures.has(drawing)) assets.push({id, w: drawing.width, h: drawing.height, u: '', p: drawing, e: 1})
    pictures.set(drawing, id)
    return id
  }

  function content({name, shapes, sprite, inner}: Layer, trim: object[]) {
    if (sprite) return {refId: idOf(sprite)}
    if (!inner) return {shapes: shapeItems(shapes, trim)}
    assets.push({id: name, layers: layersOf(inner)})
    return {refId: name, w: width, h: height}
  }

  function layersOf(layers: Layer[]): object[] {
    const numbers = new Map(layers.map((layer, n) => [layer.name, n + 1]))
    if (numbers.size < layers.length) throw new Error(`Two parts of "${name}" have the same name`)
    return layers
      .map(layer => {
        const {name, sprite, inner, part} = layer
        const {position: [left, top] = [0, 0], pivot = [0, 0], size = [100, 100], isLinear} = part
        const {ease = isLinear ? [0.5, 0.5, 0.5, 0.5] : [0.4, 0, 0.6, 1]} = part
        const rest: Point = [left + pivot[0], top + pivot[1]]
        const trim = part.drawnPercent
          ? [{ty: 'tm', s: constant(0), e: animated(part.drawnPercent, ease, 100, n => [n]), o: constant(0), m: 1}]
          : []
        return {
          ddd: 0,
          ind: numbers.get(name),
          ...(part.parent ? {parent: numbers.get(part.parent)} : {}),
          ty: inner ? 0 : sprite ? 2 : 4,
          nm: name,
          sr: 1,
          ks: {
            a: constant([...pivot, 0]),
            p: animated(part.shift, ease, [...rest, 0], ([x, y]) => [rest[0] + x, rest[1] + y, 0]),
            s: animated(part.scale, ease, [...size, 100], by =>
              typeof by === 'number' ? [by, by, 100] : [...by, 100],
            ),
            r: animated(part.turn, ease, 0, n => [n]),
            o: animated(part.opacity, ease, 100, n => [n]),
          },
          ...content(layer, trim),
          ip: part.visibleFrom ?? 0,
          op: part.visibleUntil ?? frames,
          st: 0,
          bm: 0,
        }
      })
      .toReversed()
  }

  const layers = layersOf(parts)
  return {v: version, nm: name, fr: rate, ip: 0, op: frames, w: width, h: height, ddd: 0, assets, layers}
}
