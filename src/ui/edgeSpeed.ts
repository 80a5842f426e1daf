/** How near the edge something must be dragged for its list to scroll, and how fast that scrolls at most. */
const edge = 200
const pointsPerMillisecond = 0.4

/**
 * How fast a list scrolls while something is dragged in it, with so much room `above` and `below`. Only towards the edge
 * that the finger has `moved` to: picking something up near an edge doesn't scroll.
 */
export function edgeSpeed(moved: number, above: number, below: number) {
  'worklet'
  if (moved === 0) return 0
  const depth = Math.min(Math.max(edge - (moved > 0 ? below : above), 0), edge)
  return (Math.sign(moved) * pointsPerMillisecond * depth) / edge
}
