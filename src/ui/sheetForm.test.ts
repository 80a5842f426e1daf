import {nearestSnapPoint, sheetForm, snapPoints} from './sheetForm'

const url = 'https://example.org'

test.each([
  [{}, [0.15, 0.35, 0.7], 0.35],
  [{url}, [0, 0.82], 0.82],
  [{fullStyle: true}, [0, 0.82], 0.82],
  [{url, fullestStyleNative: true}, [0, 0.95], 0.95],
])('%j rests at %j', (asked, places, opensAt) => {
  const form = sheetForm(asked)
  expect(snapPoints(form)).toEqual(places)
  expect(form.opensAt).toBe(opensAt)
})

test.each([
  ['stays when let go near its stop', 0.4, 0, 0.35],
  ['goes on when thrown', 0.4, 1.5, 0.7],
  ['never closes when pulled down', 0.02, -3, 0.15],
])('a small sheet %s', (_, height, speed, index) => {
  expect(nearestSnapPoint(height, speed, snapPoints(sheetForm({})))).toBe(index)
})
