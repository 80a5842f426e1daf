import {asShapeOnWhite, asTextOnWhite, blackOrWhiteOn, hexOf, visibleColorOn} from './readable'

test.each([
  ['#5b59d6', '#5b59d6', 'white'],
  ['#FFF', '#ffffff', 'black'],
  ['gold', '#ffd700', 'black'],
  ['rgba(0, 0, 0, 0.5)', '#000000', 'white'],
  ['#5b', null, 'white'],
  ['', null, 'white'],
  [undefined, null, 'white'],
])('%s is %s and needs %s text', (color, hex, text) => {
  expect([hexOf(color), blackOrWhiteOn(color)]).toEqual([hex, text])
})

test.each([
  ['#2DD881', '#1b844f'],
  ['#ffd23f', '#897122'],
  ['#5b59d6', '#5b59d6'],
  ['#bd0000', '#bd0000'],
  [undefined, undefined],
])('text in %s is rendered on white as %s', (color, text) => expect(asTextOnWhite(color)).toBe(text))

test.each([
  ['white', '#2e6b50', '#2e6b50'],
  ['white', '#ffe9a8', '#7e7353'],
  ['black', '#102a1e', 'white'],
  [undefined, '#ffe9a8', '#ffe9a8'],
])('on %s, %s is rendered as %s', (background, color, rendered) =>
  expect(visibleColorOn(background, color)).toBe(rendered),
)

test.each([
  ['#f7f7f7', '#737373'],
  ['#fff8e7', '#77736b'],
  ['#ffe000', '#ffe000'],
  ['#b8492a', '#b8492a'],
])('a dot in %s is rendered on white as %s', (color, rendered) => expect(asShapeOnWhite(color)).toBe(rendered))
