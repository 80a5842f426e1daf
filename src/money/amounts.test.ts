/*
 * Pins down how cents become text in five formats, and which typed texts count as an amount.
 */
import {
  amountWithSeparators,
  centsToDollarString,
  formatCents,
  formatCentsShort,
  formatTotal,
  isAmount,
  parseAmount,
} from './amounts'

// The row of 123450 separates the formats best: only the last two group thousands, and only the
// last drops the final zero.
test.each([
  [900, '9.00', '$9.00', '$9', '$9.00', '$9'],
  [5, '0.05', '$0.05', '$0.05', '$0.05', '$0.05'],
  [123450, '1234.50', '$1234.50', '$1234.50', '$1,234.50', '$1,234.5'],
  [undefined, '0.00', '$0.00', '$0', '$0.00', '$0'],
])('formats %s cents', (cents, dollars, exact, short, total, separated) => {
  expect(centsToDollarString(cents)).toBe(dollars)
  expect(formatCents(cents)).toBe(exact)
  expect(formatCentsShort(cents)).toBe(short)
  expect(formatTotal(cents)).toBe(total)
  expect(amountWithSeparators(cents)).toBe(separated)
})

test('a negative amount has its sign before the currency', () => {
  expect(formatCents(-250)).toBe('-$2.50')
})

// Null means refused. One comma or point may precede up to two decimals, but "1,250" is ambiguous
// between 1250 and 1.25.
test.each([
  ['12.50', 12.5],
  ['12,50', 12.5],
  [' 2,9', 2.9],
  [',5', 0.5],
  ['12,', 12],
  ['1250', 1250],
  ['1,250', null],
  ['1.250', null],
  ['1,250.00', null],
  ['1.250,00', null],
  ['1,25,000', null],
  ['12,50,', null],
  [',', null],
  ['', null],
])('"%s" means %s dollars', (text, amount) => {
  expect(isAmount(text) ? parseAmount(text) : null).toBe(amount)
})
