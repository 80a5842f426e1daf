/**
 * Returns the index of the block below which a new one is inserted. That is at the boundary between two blocks that is
 * nearest to the line. The lower half of the last block counts as the end. Nothing is inserted above the first block.
 * @param heights of all blocks, in order; undefined for blocks that were never rendered.
 * @param line the distance of the line from the top of the first block.
 */
export function insertionIndex(heights: (number | undefined)[], line: number) {
  const last = Math.max(heights.length - 1, 0)
  let found = last
  let nearest = Number.POSITIVE_INFINITY
  let top = 0
  for (const [index, height] of heights.entries()) {
    if (height === undefined) continue
    const distance = Math.abs(line - top)
    if (distance < nearest) {
      nearest = distance
      found = Math.max(index - 1, 0)
    }
    top += height
  }
  const lastHeight = heights[last]
  const isInLastHalf = lastHeight !== undefined && line > top - lastHeight / 2
  return found === last - 1 && isInLastHalf ? last : found
}
