import assert from 'node:assert/strict'
import {test} from 'node:test'
import type {Interval} from '#/core/paymentRecords'
import {nextPeriodStart} from './periods.ts'

const seconds = (time: string) => new Date(time).getTime() / 1000

const cases: [
  description: string,
  start: string,
  localDayOfMonth: number | undefined,
  interval: [Interval, number],
  next: string[],
][] = [
  [
    'a short month doesn’t move later invoices',
    '2027-01-31T09:00Z',
    31,
    ['month', 1],
    ['2027-02-28', '2027-03-31', '2027-04-30'],
  ],
  ['two months', '2027-01-15T09:00Z', 15, ['month', 2], ['2027-03-15', '2027-05-15']],
  ['a leap day', '2028-02-29T09:00Z', 29, ['year', 1], ['2029-02-28', '2030-02-28', '2031-02-28', '2032-02-29']],
  ['weeks', '2027-03-10T09:00Z', undefined, ['week', 2], ['2027-03-24', '2027-04-07']],
  ['daily periods ignore the day of the month', '2027-01-31T09:00Z', 12, ['day', 1], ['2027-02-01', '2027-02-02']],
  // It is still January 31 in Denver, but already February 1 in UTC.
  ['a seller in the west', '2027-02-01T03:00Z', 31, ['month', 1], ['2027-03-01', '2027-04-01', '2027-05-01']],
  // It is already May 10 in Auckland, but still May 9 in UTC. The next invoice comes a month later, not on
  // May 10 in UTC.
  ['a seller in the east', '2027-05-09T22:00Z', 10, ['month', 1], ['2027-06-09', '2027-07-09']],
]

for (const [description, start, anchor_day, [interval, interval_count], expected] of cases) {
  test(`dates of the next invoices: ${description}`, () => {
    const price = {id: 'any', recurring: {interval, interval_count}}
    const plan = {billing_cycle_anchor: seconds(start), anchor_day, items: [{price, productID: 'any', quantity: 1}]}
    let time = seconds(start)
    const found = expected.map(() => {
      time = nextPeriodStart(plan, time)
      return new Date(time * 1000).toISOString().slice(0, 10)
    })
    assert.deepEqual(found, expected)
  })
}
