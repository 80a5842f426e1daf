import {indexToInsertAfter} from './indexToInsertAfter'

// Each case has the heights of all blocks, a position, and the index of the block below which a new one is inserted.

test.each<[string, (number | undefined)[], number, number]>([
  ['on an empty screen', [], 300, 0],
  ['below a single block', [100], 300, 0],
  ['below the first block, never above it', [100, 100, 100], 0, 0],
  ['at the nearest boundary between two blocks', [100, 100, 100, 100], 190, 1],
  ['at the upper boundary if two are equally near', [100, 100, 100, 100], 150, 0],
  ['above the last block, for a position in its upper half', [100, 100, 100], 250, 1],
  ['below the last block, for a position in its lower half', [100, 100, 100], 251, 2],
  ['below the last block, for a position far below the end', [100, 100, 100], 900, 2],
  ['as if blocks that were never rendered had no height', [100, undefined, 100, 100], 110, 1],
  ['above the last rendered block, if the last block was never rendered', [100, 100, undefined], 900, 0],
])('a new block is inserted %s', (_, heights, y, index) => expect(indexToInsertAfter(heights, y)).toBe(index))
