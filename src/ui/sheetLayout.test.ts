import {nearestSnapPoint, sheetLayout, snapPoints} from './sheetLayout'

const url = 'https://example.org'

test.each([
  [{}, [0.15, 0.35, 0.7], 0.35],
  [{url}, [0, 0.82], 0.82],
  [{fullStyle: true}, [0, 0.82], 0.82],
  [{url, fullestStyleNative: true}, [0, 0.95], 0.95],
])('a sheet with the options %j can be moved to the heights %j', (options, points, opensAt) => {
  const layout = sheetLayout(options)
  expect(snapPoints(layout)).toEqual(points)
  expect(layout.opensAt).toBe(opensAt)
})

test.each([
  ['returns to its stop when released near it', 0.4, 0, 0.35],
  ['continues to the next stop when released at high speed', 0.4, 1.5, 0.7],
  ['never closes when pulled down', 0.02, -3, 0.15],
])('a small sheet %s', (_, height, speed, restHeight) => {
  expect(nearestSnapPoint(height, speed, snapPoints(sheetLayout({})))).toBe(restHeight)
})
