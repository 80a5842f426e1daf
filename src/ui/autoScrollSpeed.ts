/** Dragging closer to the edge than this scrolls the list. */
const edgeSize = 200
/** In points per millisecond. */
const maxSpeed = 0.4

/**
 * Speed at which a list scrolls while an item is dragged. `above` and `below` are the distances from the item to the
 * edges of the visible area. The list scrolls only in the direction of the drag (`dragDistance`), so that picking up an
 * item near an edge doesn't scroll.
 */
export function autoScrollSpeed(dragDistance: number, above: number, below: number) {
  'worklet'
  if (dragDistance === 0) return 0
  const depth = Math.min(Math.max(edgeSize - (dragDistance > 0 ? below : above), 0), edgeSize)
  return (Math.sign(dragDistance) * maxSpeed * depth) / edgeSize
}
