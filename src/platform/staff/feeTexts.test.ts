import {formatPercentText, parsePercent} from './feeTexts'

test.each([
  [undefined, '0.0'],
  [0, '0.0'],
  [0.0125, '1.25'],
  [0.01, '1'],
  [0.123456, '12.35'],
  [Number.NaN, '0.0'],
])('the fraction %s is shown as %s', (fraction, text) => {
  expect(formatPercentText(fraction)).toBe(text)
})

test.each([
  ['1.25', 0.0125],
  ['1.257', 0.0126],
  ['-1', -0.01],
  [' 1.5%', 0.015],
  ['1,5', 0.015],
  ['', 0],
  ['none', 0],
  // This may mean 2.9 or 2900, so it is invalid.
  ['2,900', Number.NaN],
])('"%s" is stored as %s', (text, fraction) => {
  expect(parsePercent(text)).toBe(fraction)
})
