/**
 * Returns the index of the block below which a new one is inserted, for a position on the screen. New blocks are
 * inserted at the nearest boundary between two blocks. The lower half of the last block counts as the end of the list.
 * Nothing is inserted above the first block.
 * @param heights of all blocks, in order; undefined for blocks that were never rendered.
 * @param y the distance of the position from the top of the first block.
 */
export function indexToInsertAfter(heights: (number | undefined)[], y: number) {
  const lastIndex = Math.max(heights.length - 1, 0)
  let result = lastIndex
  let smallestDistance = Number.POSITIVE_INFINITY
  let top = 0
  for (const [index, height] of heights.entries()) {
    if (height === undefined) continue
    const distance = Math.abs(y - top)
    if (distance < smallestDistance) {
      smallestDistance = distance
      result = Math.max(index - 1, 0)
    }
    top += height
  }
  const lastHeight = heights[lastIndex]
  const isInLastHalf = lastHeight !== undefined && y > top - lastHeight / 2
  return result === lastIndex - 1 && isInLastHalf ? lastIndex : result
}
