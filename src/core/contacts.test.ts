import {parseEmailList, parsePhoneNumberList, splitUserName} from './contacts'

test.each([
  ['a@example.org\nb@example.org, nobody', ['a@example.org', 'b@example.org'], 1],
  ['<a@example.org>\ta@example.org,,', ['a@example.org', 'a@example.org'], 0],
  ['Ann Lee <ann@example.org>, "Bo" <bo@example.org>', ['ann@example.org', 'bo@example.org'], 0],
  ['', [], 0],
])('e-mail addresses pasted as %j', (text, valid, rejected) => {
  expect(parseEmailList(text)).toEqual([valid, rejected])
})

test('phone numbers come out without brackets, blanks and hyphens', () => {
  expect(parsePhoneNumberList('(555) 123-4567\n+1555.123.4567, 12\t')).toEqual([['5551234567', '+1555.123.4567'], 1])
  expect(parsePhoneNumberList('555.123.4567')).toEqual([['555.123.4567'], 0])
})

test.each([
  ['  Ana María  García ', ['Ana', 'María García']],
  ['Ann', ['Ann', '']],
  ['  ', ['', '']],
])('the name %j', (fullName, parts) => {
  expect(splitUserName(fullName)).toEqual(parts)
})
