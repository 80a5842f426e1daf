import {titleSize} from './titleSize'

test.each([
  ['a short title', 13, 400, false, 26],
  ['a longer one', 23, 400, false, 18.2],
  ['half size at most', 40, 400, false, 13],
  ['a short title on a tall phone', 13, 400, true, 19.5],
  ['no title larger than the base', 0, 400, true, 26],
  ['a very narrow screen', 13, 320, false, 16],
])('%s', (_, length, width, isTall, size) => {
  expect(titleSize(length, {width, isTall})).toBeCloseTo(size)
})
