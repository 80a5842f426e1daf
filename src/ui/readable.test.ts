import {hexOf, readableOn} from './readable'

test.each([
  ['#5b59d6', '#5b59d6', 'white'],
  ['#FFF', '#ffffff', 'black'],
  ['gold', '#ffd700', 'black'],
  ['rgba(0, 0, 0, 0.5)', '#000000', 'white'],
  ['#5b', null, 'white'],
  ['', null, 'white'],
  [undefined, null, 'white'],
])('%s is %s and carries %s text', (color, hex, text) => {
  expect([hexOf(color), readableOn(color)]).toEqual([hex, text])
})
