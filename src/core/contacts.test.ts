import {parseEmailList, parsePhoneNumberList, splitUserName} from './contacts'

test.each([
  ['lines and commas', 'a@example.org\nb@example.org, nobody', 'a@example.org b@example.org', 1],
  ['brackets and empty entries', '<a@example.org>\ta@example.org,,\r\n', 'a@example.org a@example.org', 0],
  ['no entries', ' ', '', 0],
  [
    'names and semicolons, as mail programs write them',
    'Ann Lee <ann@example.org>; Bo <bo@example.org>',
    'ann@example.org bo@example.org',
    0,
  ],
  ['last names first', 'Lee, Ann <ann@example.org>; Park, Bo <bo@example.org>;', 'ann@example.org bo@example.org', 0],
  ['quoted names', '"Lee, Ann" <ann@example.org>, "Park, Bo" <bo@example.org>', 'ann@example.org bo@example.org', 0],
  ['an address as the name', "'ann@example.org' <ann@example.org>", 'ann@example.org', 0],
  [
    'an entry without an address between two others',
    'Ann <ann@example.org>, nobody, Bo <bo@example.org>',
    'ann@example.org bo@example.org',
    1,
  ],
  ['an address with a typo', "mary ann@example.org, - 'bo.o'neil@example.org'", "bo.o'neil@example.org", 1],
  [
    'several people in one entry',
    'Ann Lee <ann@example.org> (work) Bo <bo@example.org>',
    'ann@example.org bo@example.org',
    0,
  ],
  ['two addresses in one entry', 'ann@example.org bo@example.org', 'ann@example.org bo@example.org', 0],
  [
    'rows of a spreadsheet',
    'Lee, Ann\tann@example.org\t555 1234\r\nBo\tbo@example.org\r\nCy\tcy@example',
    'ann@example.org bo@example.org',
    2,
  ],
  ['rows of a spreadsheet with semicolons', 'Lee;Ann;ann@example.org\nPark;Bo;bo@example', 'ann@example.org', 3],
  [
    'names before round brackets',
    'Ann Lee (ann@example.org), Bo (bo@example.org)\nPark, Cy (cy@example.org)',
    'ann@example.org bo@example.org cy@example.org',
    0,
  ],
  ['remarks', 'ann@example.org (mother)\nbo@example.org (father, at work)', 'ann@example.org bo@example.org', 0],
  ['a numbered list', '1. ann@example.org\n2) bo@example.org', 'ann@example.org bo@example.org', 0],
  ['lines with a label', 'E-mail: ann@example.org\n2. Bo: bo@example.org', 'ann@example.org bo@example.org', 0],
  ['a phone number after the address', 'ann@example.org +1 555 010-0100', 'ann@example.org', 0],
  [
    'typos next to numbers, names and remarks',
    '1. mary ann@example.org\nmary (home) ann@example.org\nAnn (ann @example.org)\n12 34@example.org',
    '',
    4,
  ],
  ['quoted cells', '"ann@example.org","bo@example.org"', 'ann@example.org bo@example.org', 0],
  [
    'invisible characters and "mailto:"',
    '\u2068ann@example.org\u2069\nmailto:bo@example.org',
    'ann@example.org bo@example.org',
    0,
  ],
  ['sentences', 'Please ask ann@example.org.\nbo@example.org!', 'bo@example.org', 1],
  ['spaces inside addresses', 'ann @example.org, bo@ example.org, c@mail.example .org', '', 3],
  ['typos', 'a@b, a@b@c.org, ann@example.org/bo@example.org, ann@example.org/home', '', 4],
])('e-mail addresses from a list with %s', (_, text, valid, rejected) => {
  expect(parseEmailList(text)).toEqual([valid.split(' ').filter(Boolean), rejected])
})

test('phone numbers are returned without brackets, spaces and hyphens', () => {
  expect(parsePhoneNumberList('(555) 123-4567\n+1555.123.4567, 12\t')).toEqual([['5551234567', '+1555.123.4567'], 1])
  expect(parsePhoneNumberList('555.123.4567')).toEqual([['555.123.4567'], 0])
  expect(parsePhoneNumberList('+44 (0)20 7946 0958')).toEqual([['+442079460958'], 0])
})

test.each([
  ['  Ana María  García ', ['Ana', 'María García']],
  ['Ann', ['Ann', '']],
  ['  ', ['', '']],
])('the name %j is split into first and last name', (fullName, parts) => {
  expect(splitUserName(fullName)).toEqual(parts)
})
