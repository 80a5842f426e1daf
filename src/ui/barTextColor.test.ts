import {barTextColor} from './barTextColor'

test.each([
  ['#24523f', 'white', 'white'],
  ['#ffd23f', 'white', 'black'],
  ['#ffd23f', '#24523f', '#24523f'],
  ['white', '#ffd23f', 'black'],
  ['#ffd23f', undefined, 'black'],
])('on a bar in %s, a title in %s is rendered in %s', (bar, customColor, expected) =>
  expect(barTextColor(bar, customColor)).toBe(expected),
)
