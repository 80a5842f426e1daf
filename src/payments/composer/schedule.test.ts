import type {Interval, Price} from '#/core/paymentRecords'
import {
  calculateBillingCycles,
  cancellationTime,
  daysUntil,
  endsBeforeStart,
  getDaySuffix,
  scheduleOf,
} from './schedule'

/** "2025-05-20" or "2025-05-20 14:00", local time. */
const localTime = (text: string) => new Date(text.includes(' ') ? text.replace(' ', 'T') : `${text}T00:00`)

test.each([
  ['day', '2025-05-10 14:00', '2025-05-10 14:00', 1],
  ['day', '2025-05-10', '2025-05-13', 4],
  ['day', '2025-05-10', '2025-05-12 23:00', 4],
  // Daylight saving time begins or ends in between, depending on the country.
  ['day', '2025-03-01', '2025-04-10', 41],
  ['day', '2025-10-20', '2025-11-10', 22],
  ['week', '2025-05-10 14:00', '2025-05-16', 1],
  ['week', '2025-05-10 14:00', '2025-05-17', 2],
  ['week', '2025-10-20', '2025-11-10', 4],
  ['month', '2025-01-15', '2025-03-15', 3],
  ['month', '2025-01-15', '2025-03-14', 2],
  ['month', '2025-01-31', '2025-02-28', 1],
  ['year', '2024-06-01', '2026-05-31', 2],
  ['year', '2024-06-01', '2026-06-01', 3],
  ['year', '2024-06-01', '2024-06-01', 1],
])('every %s from %s to %s makes %i bills', (interval, start, end, cycles) => {
  expect(calculateBillingCycles(localTime(start), localTime(end), interval)).toBe(cycles)
})

test('a price for three months bills once in three months', () => {
  const until = (end: string) => calculateBillingCycles(localTime('2025-01-15'), localTime(end), 'month', 3)
  expect(['2025-04-14', '2025-04-15', '2025-12-31'].map(until)).toEqual([1, 2, 4])
})

test('days have the right ordinal suffixes', () => {
  expect([1, 2, 3, 4, 11, 12, 13, 20, 21, 22, 23, 30, 31].map(getDaySuffix).join(' ')).toBe(
    'st nd rd th th th th th st nd rd th st',
  )
})

test('the time until the start is counted in calendar days', () => {
  const days = [
    ['2025-05-10 23:59', '2025-05-11'],
    ['2025-05-10 14:00', '2025-05-10 18:00'],
    ['2025-03-05 14:00', '2025-04-05'],
    ['2025-10-22 23:00', '2025-11-05'],
  ].map(([now = '', start = '']) => daysUntil(localTime(start), localTime(now)))
  expect(days).toEqual([1, 0, 31, 14])
})

test('an invoice on the last day is created, but not if a short month has moved it there from the 31st', () => {
  const endFor = (start: string, end: string) =>
    cancellationTime({start: localTime(start), end: localTime(end)}, 'month', localTime(`${start} 09:00`))
  const seconds = (text: string) => localTime(text).getTime() / 1000
  expect(endFor('2025-05-20', '2025-08-20')).toBe(seconds('2025-08-21') - 1)
  expect(endFor('2025-01-31', '2025-02-28')).toBe(seconds('2025-02-28'))
})

test('a subscription created around midnight makes every invoice that was announced, and no other', () => {
  const endFor = (now: string) =>
    Number(cancellationTime({start: null, end: localTime('2025-05-13')}, 'day', localTime(now)))
  const seconds = (text: string) => localTime(text).getTime() / 1000
  // The server may create the subscription some seconds later, on the next day.
  expect(endFor('2025-05-10 23:59:59')).toBeGreaterThan(seconds('2025-05-14 00:00:30'))
  expect(endFor('2025-05-10 00:00:00')).toBeLessThan(seconds('2025-05-14'))
})

test('a last invoice that daylight saving time moves past midnight is still made', () => {
  const offset = jest.spyOn(Date.prototype, 'getTimezoneOffset').mockImplementation(function (this: Date) {
    return this < localTime('2025-04-01 02:00') ? 0 : -60
  })
  const endFor = (now: string, end: string) =>
    cancellationTime({start: null, end: localTime(end)}, 'month', localTime(now))
  const ends = [
    endFor('2025-02-10 14:00', '2025-05-10'),
    endFor('2025-02-10 23:30', '2025-05-10'),
    // On the day on which the clocks change.
    endFor('2025-02-01 23:30', '2025-04-01'),
  ]
  offset.mockRestore()
  const [may, april] = ['2025-05-11', '2025-04-02'].map(day => localTime(day).getTime() / 1000)
  // Half an hour after midnight, plus a minute for a slow request.
  expect(ends).toEqual([Number(may) - 1, Number(may) + 1859, Number(april) + 1859])
})

test('a subscription may end on the day of its start', () => {
  const isWrong = (start: string, end: string) => endsBeforeStart({start: localTime(start), end: localTime(end)})
  expect([isWrong('2025-05-20 14:00', '2025-05-20'), isWrong('2025-05-20', '2025-05-19 23:00')]).toEqual([false, true])
})

test.each<[Interval | NonNullable<Price['recurring']>, string | null, string | null, string]>([
  [
    'month',
    null,
    null,
    'immediately after payment and will bill monthly on the day of initial payment until cancelled.',
  ],
  [
    'month',
    '2025-05-22',
    '2025-08-22',
    'on May 22, 2025 and will bill monthly on the 22nd of each month until August 22, 2025 (4 months total).',
  ],
  ['week', '2025-05-20', null, 'on May 20, 2025 and will bill weekly every Tuesday until cancelled.'],
  ['year', '2025-03-05', null, 'on March 5, 2025 and will bill yearly annually on March 5 until cancelled.'],
  [
    'day',
    '2025-05-20 14:00',
    '2025-05-20 14:00',
    'on May 20, 2025 and will bill daily daily until May 20, 2025 (1 day total).',
  ],
  [
    {interval: 'month', interval_count: 3},
    '2025-05-22',
    '2025-12-31',
    'on May 22, 2025 and will bill every 3 months on the 22nd until December 31, 2025 (3 billing cycles total).',
  ],
])('describes every %j from %s to %s in a sentence', (every, start, end, rest) => {
  const recurring = typeof every === 'string' ? {interval: every} : every
  const {sentence} = scheduleOf({start: start ? localTime(start) : null, end: end ? localTime(end) : null}, recurring)
  expect(sentence).toBe(`This subscription will begin ${rest}`)
})
