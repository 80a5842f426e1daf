import {insertionIndex} from './insertionIndex'

// Each case has the heights of all blocks, a position, and the index of the block below which a new one is inserted.

test.each<[string, (number | undefined)[], number, number]>([
  ['an empty screen', [], 300, 0],
  ['a single block', [100], 300, 0],
  ['nothing is inserted above the first block', [100, 100, 100], 0, 0],
  ['the nearest boundary', [100, 100, 100, 100], 190, 1],
  ['the earlier one of two', [100, 100, 100, 100], 150, 0],
  ['the upper half of the last block', [100, 100, 100], 250, 1],
  ['the lower half of the last block', [100, 100, 100], 251, 2],
  ['far below the end', [100, 100, 100], 900, 2],
  ['a block that was never rendered has no height', [100, undefined, 100, 100], 110, 1],
  ['a last block that was never rendered', [100, 100, undefined], 900, 0],
])('%s', (_, heights, y, index) => expect(insertionIndex(heights, y)).toBe(index))
