/** Distance from the edge at which dragging starts to scroll the list, and the maximum speed. */
const edge = 200
const pointsPerMillisecond = 0.4

/**
 * Speed at which a list scrolls while something is dragged, given the space `above` and `below`. Scrolls only in the
 * direction of the drag (`moved`), so that picking something up near an edge doesn't scroll.
 */
export function autoScrollSpeed(moved: number, above: number, below: number) {
  'worklet'
  if (moved === 0) return 0
  const depth = Math.min(Math.max(edge - (moved > 0 ? below : above), 0), edge)
  return (Math.sign(moved) * pointsPerMillisecond * depth) / edge
}
