import {addBulletPoints, capitalize, isEmail, isPhoneNumber, truncate} from './text'

test('a bullet stands before every line that holds something', () => {
  expect(addBulletPoints('a\nb\n\nc')).toBe('• a\n• b\n\n• c')
  expect(addBulletPoints()).toBe('• ')
})

test('a long text is cut, and comes out as one line unless told otherwise', () => {
  expect(truncate('12345', 5)).toBe('12345')
  expect(truncate('123456', 5)).toBe('12345...')
  expect(truncate('1234🎉', 5)).toBe('1234...')
  expect(truncate('a\nbc', 4)).toBe('a  b...')
  expect(truncate('a\nbc', 4, false)).toBe('a\nbc')
})

test('only the first letter is raised', () => {
  expect(capitalize('éa bC')).toBe('Éa bC')
  expect(capitalize('')).toBe('')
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
  ['call me:\n5551234567', true],
  ['555\n123\n4567', false],
  ['1234567', false],
  ['5551234567890', false],
])('phone number %p: %p', (text, valid) => {
  expect(isPhoneNumber(text)).toBe(valid)
})
