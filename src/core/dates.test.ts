import {addHoursInPlace, friendlyDate, secondsToFriendlyString, toISOFormat} from './dates'

beforeEach(() => jest.useFakeTimers())
afterEach(() => jest.useRealTimers())

const day = (text: string) => new Date(`${text}T12:00:00`)

// 1 January 2027 is a Friday.
test.each([
  ['2027-01-05', '2027-01-05', {}, 'Today (Jan 5)'],
  ['2027-01-05', '2027-01-05', {isLong: false}, 'Today'],
  ['2027-01-05', '2027-01-06', {isLong: false}, 'Tomorrow'],
  ['2027-01-05', '2027-01-04', {}, 'Yesterday (Jan 4)'],
  ['2027-01-12', '2027-01-18', {}, 'Monday (Jan 18)'],
  ['2027-01-12', '2027-01-06', {isLong: false}, 'Wednesday'],
  ['2027-01-12', '2027-01-19', {}, 'Tuesday, January 19th'],
  ['2027-01-12', '2027-01-22', {isLong: false, includeYear: true}, 'January 22nd'],
  ['2027-01-12', '2028-02-01', {includeYear: true}, 'Tuesday, February 1st, 2028'],
  ['2027-01-12', '2028-02-01', {isLong: false}, 'February 1st'],
  ['2027-01-01', '2026-12-31', {isLong: false}, 'Yesterday'],
  ['2028-12-31', '2029-01-01', {}, 'Tomorrow (Jan 1)'],
])('on %s the day %s with %j is "%s"', (today, date, options, text) => {
  jest.setSystemTime(day(today))
  expect(friendlyDate(day(date), options)).toBe(text)
  expect(friendlyDate(day(date).toISOString(), options)).toBe(text)
})

test('addHoursInPlace changes the given date and accepts hours as text', () => {
  const time = new Date('2027-01-05T10:00:00Z')
  expect(addHoursInPlace(time, '2.5')).toBe(time)
  addHoursInPlace(time, '')
  addHoursInPlace(time, '+1')
  addHoursInPlace(time, -12)
  expect(time.toISOString()).toBe('2027-01-05T01:30:00.000Z')
})

test.each([
  [3661, '1 hour and 1 minute and 1 second'],
  [3605, '1 hour and 5 seconds'],
  [120, '2 minutes'],
  [0, ''],
  [-5, ''],
])('%d seconds are "%s"', (seconds, text) => {
  expect(secondsToFriendlyString(seconds)).toBe(text)
})

test.each([
  ['1/5/2024 3:30 PM', '2024-01-05T15:30:00'],
  ['01/05/2024 12:05:10 am', '2024-01-05T00:05:10'],
  ['1/5/2024 15:30', '2024-01-05T15:30:00'],
  ['1/5/24', '2024-01-05'],
  ['January 5, 2024 3:30pm', '2024-01-05T15:30:00'],
  ['Jan 5, 2024', '2024-01-05'],
  ['2024-01-05', '2024-01-05'],
  ['2024-1-5 15:30', '2024-01-05T15:30:00'],
  ['2024/01/05', '2024-01-05'],
  ['1/5/2024, 3:05:00 PM', '2024-01-05T15:05:00'],
  ['01/05/04', '2004-01-05'],
  ['Friday, january 05 2024', '2024-01-05'],
  ['5 Jan 2024', '2024-01-05'],
  // In numeric dates, the month comes first. So 25/12 isn't a date, and stays unchanged.
  ['25/12/2024', '25/12/2024'],
  ['2/30/2024', '2/30/2024'],
  ['2024-01-05T15:30:00Z', '2024-01-05T15:30:00Z'],
  ['next week', 'next week'],
  ['', ''],
])('"%s" in a spreadsheet becomes "%s"', (text, expected) => expect(toISOFormat(text)).toBe(expected))
