import {autoScrollSpeed} from './autoScrollSpeed'

test.each([
  ['stays while nothing has moved', 0, 10, 10, 0],
  ['stays far from the edge', 5, 10, 300, 0],
  ['goes down near the lower edge', 5, 10, 100, 0.2],
  ['goes up near the upper edge', -5, 100, 10, -0.2],
  ['goes no faster beyond the edge', 5, 500, -900, 0.4],
])('a list %s', (_, dragDistance, above, below, speed) =>
  expect(autoScrollSpeed(dragDistance, above, below)).toBeCloseTo(speed),
)
