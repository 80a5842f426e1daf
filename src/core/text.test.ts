import {
  addBulletPoints,
  capitalize,
  completeURL,
  isEmail,
  isPhoneNumber,
  normalizeForSearch,
  numberToDial,
  truncate,
  withoutBulletPoints,
} from './text'

test('every line with text has one bullet', () => {
  expect(addBulletPoints('a\nb\n\nc')).toBe('• a\n• b\n\n• c')
  expect(addBulletPoints('• a\nb\n• c')).toBe('• a\n• b\n• c')
  expect(addBulletPoints()).toBe('• ')
  expect(withoutBulletPoints('• a\n• b\n\n• • c\n•')).toBe('a\nb\n\n• c\n')
})

test('long text is shortened, and becomes one line by default', () => {
  expect(truncate('12345', 5)).toBe('12345')
  expect(truncate('123456', 5)).toBe('12345...')
  expect(truncate('1234🎉', 5)).toBe('1234...')
  expect(truncate('a\nbc', 4)).toBe('a  b...')
  expect(truncate('a\nbc', 4, false)).toBe('a\nbc')
})

test('only the first letter is capitalized', () => {
  expect(capitalize('éa bC')).toBe('Éa bC')
  expect(capitalize('')).toBe('')
})

test.each([
  ['JOSÉ Álvarez', 'jose alvarez'],
  // Some keyboards write the accent as a separate character.
  ['Rene\u0301e Groß', 'renee gross'],
  ['İpek Đặng', 'ipek dang'],
  ['Siân O’Neil', "sian o'neil"],
  ['Юрий', 'юрии'],
])('searches compare %s as %s', (text, normalized) => {
  expect(normalizeForSearch(text)).toBe(normalized)
})

test.each([
  ['jo@example.org', true],
  ['jo@mail.example.org', true],
  ['jo@example', false],
  ['jo example@example.org', false],
  ['jo@ann@example.org', false],
  ['', false],
])('e-mail address %p: %p', (text, valid) => {
  expect(isEmail(text)).toBe(valid)
})

test.each([
  ['555.123.4567', true],
  ['(555) 123-4567', true],
  ['+55512345678', true],
  // One line with a phone number is enough.
  ['call me:\n5551234567', true],
  ['555\n123\n4567', false],
  ['+86 138 0013 8000', true],
  ['0049 (1512) 345-6789', true],
  ['+47 22 12 34 56', true],
  ['1234567', false],
  ['5551234567890', false],
])('phone number %p: %p', (text, valid) => {
  expect(isPhoneNumber(text)).toBe(valid)
})

test.each([
  [' example.org', 'https://example.org'],
  ['example.org/?next=http://example.com', 'https://example.org/?next=http://example.com'],
  ['http://example.org', 'http://example.org'],
  ['Https://example.org', 'https://example.org'],
  ['mailto:jo@example.org', 'mailto:jo@example.org'],
  ['Tel:+442079460958 ', 'Tel:+442079460958'],
])('the link %j opens %s', (input, url) => {
  expect(completeURL(input)).toBe(url)
})

test.each([
  ['+44 20 7946 0958', '+442079460958'],
  ['+44 (0)20 7946 0958 ext. 12', '+442079460958'],
  ['0044 (0)20 7946 0958', '00442079460958'],
  ['(555) 123-4567 x89', '5551234567'],
  ['Office: 030/123 45 67, Tuesdays 9-11', '0301234567'],
  ['none', ''],
])('%s is dialled as %s', (text, number) => {
  expect(numberToDial(text)).toBe(number)
})
