import {autoScrollSpeed} from './autoScrollSpeed'

test.each([
  ['doesn’t scroll before the finger has moved', 0, 10, 10, 0],
  ['doesn’t scroll far from the edge', 5, 10, 300, 0],
  ['scrolls down near the lower edge', 5, 10, 100, 0.2],
  ['scrolls up near the upper edge', -5, 100, 10, -0.2],
  ['scrolls no faster beyond the edge', 5, 500, -900, 0.4],
])('a list %s', (_, dragDistance, spaceAbove, spaceBelow, speed) =>
  expect(autoScrollSpeed(dragDistance, spaceAbove, spaceBelow)).toBeCloseTo(speed),
)
