import {insert} from '#/core/lists'

/**
 * The places where a dragged row can be dropped among others with these heights, as distances from the top: above the
 * first row, between two rows, and below the last row.
 */
export function slotsOf(heights: number[]) {
  const tops = [0]
  for (const height of heights) tops.push((tops.at(-1) ?? 0) + height)
  return tops
}

/** Index of the row at that distance from the top. -1 below the last one. */
export const rowAt = (y: number, heights: number[]) =>
  slotsOf(heights)
    .slice(1)
    .findIndex(bottom => y < bottom)

/** How far a row moves to make room for the dragged one. */
export function shiftOf(index: number, {from, to, height}: {from: number; to: number; height: number}) {
  if (index > from && index <= to) return -height
  return index < from && index >= to ? height : 0
}

/** The list with one item moved to another index. */
export const moveItem = <Item>(list: Item[], from: number, to: number) =>
  insert(list.toSpliced(from, 1), to, list[from] as Item)
