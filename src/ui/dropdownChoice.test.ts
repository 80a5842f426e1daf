import {dropdownChoice, hasLongTexts} from './dropdownChoice'

const items = [
  {value: 'oak', text: 'Oak room'},
  {value: 'ash', text: 'Ash room'},
]

test.each([
  ['ash', false, 'Ash room', false],
  ['', true, undefined, false],
  ['pine', false, '(other)', false],
  ['pine', true, 'Other', true],
  ['~OTHER~', true, 'Other', true],
])('the value "%s" (others allowed: %s) shows %s', (value, allowOther, shownText, isOther) => {
  expect(dropdownChoice(items, value, allowOther)).toMatchObject({shownText, isOther})
})

// Texts are long if one has more than 120 characters, or if they have more than 40 on average.
test.each([
  [[], false],
  [[120, 0, 0], false],
  [[121, 0, 0, 0], true],
  [[40, 40], false],
  [[41, 40], true],
])('options of %j characters are long: %s', (lengths, long) => {
  expect(hasLongTexts(lengths.map(length => ({value: '', text: 'x'.repeat(length)})))).toBe(long)
})
