/**
 * The block after which a new one goes: the boundary between two blocks that is nearest to a line counts, and the end
 * from the middle of the last block on. The first block stays the first.
 * @param heights of all blocks in their order; one that was never drawn has none.
 * @param line how far below the top of the first block it is.
 */
export function placeToAdd(heights: (number | undefined)[], line: number) {
  const last = Math.max(heights.length - 1, 0)
  let place = last
  let nearest = Number.POSITIVE_INFINITY
  let top = 0
  for (const [index, height] of heights.entries()) {
    if (height === undefined) continue
    const distance = Math.abs(line - top)
    if (distance < nearest) {
      nearest = distance
      place = Math.max(index - 1, 0)
    }
    top += height
  }
  const lastHeight = heights[last]
  const isInLastHalf = lastHeight !== undefined && line > top - lastHeight / 2
  return place === last - 1 && isInLastHalf ? last : place
}
