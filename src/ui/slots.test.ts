import {moveItem, rowAt, shiftOf, slotsOf} from './slots'

test.each([
  ['down past two', 0, 2, 'bcad', [0, -50, -50, 0]],
  ['up past one', 3, 2, 'abdc', [0, 0, 50, 0]],
  ['back to its place', 1, 1, 'abcd', [0, 0, 0, 0]],
])('order and shifts of the rows when one is dragged %s', (_, from, to, order, shifts) => {
  expect(moveItem([...'abcd'], from, to).join('')).toBe(order)
  expect([0, 1, 2, 3].map(index => shiftOf(index, {from, to, height: 50}))).toEqual(shifts)
})

test('finds the places to drop a row, and the row at a position, if rows have different heights', () => {
  expect(slotsOf([50, 120, 70])).toEqual([0, 50, 170, 240])
  expect([0, 49, 50, 239, 240].map(y => rowAt(y, [50, 120, 70]))).toEqual([0, 0, 1, 2, -1])
})
