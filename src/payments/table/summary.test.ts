import type {HistoryEntry, Price, Subscription} from '#/core/paymentRecords'
import {forecastThisMonth, monthlyTotal} from './forecast'
import {summaryOf} from './summary'

const localTime = (month: number, day: number, hour = 12) => new Date(2026, month - 1, day, hour).getTime() / 1000
const now = 1000 * localTime(6, 10)

const item = (unit_amount: number, interval: NonNullable<Price['recurring']>['interval'] = 'month', count = 1) => ({
  price: {id: 'p', unit_amount, recurring: {interval, interval_count: count}},
})
const subscriptionWith = (fields: Partial<Subscription>, ...items: ReturnType<typeof item>[]): Subscription => ({
  ...{id: 'sub', status: 'active', current_period_end: localTime(6, 20)},
  items: {data: items.length ? items : [item(5000)]},
  ...fields,
})

test.each([
  [[item(5000), item(3000)], 8000],
  [[item(120000, 'year')], 10000],
  [[item(1000, 'week')], 4333],
  [[item(1000, 'week', 2)], 2167],
  [[item(1200, 'day', 365)], 100],
])('products with %j cost %d cents in an average month', (items, cents) => {
  expect(Math.round(monthlyTotal([subscriptionWith({}, ...items)]))).toBe(cents)
})

test.each<[string, Subscription, number, number]>([
  ['has two items, of which only the first counts', subscriptionWith({}, item(5000), item(3000)), 5000, 1],
  ['bills next month', subscriptionWith({current_period_end: localTime(7, 1)}), 0, 0],
  ['bills daily from June 20 to 30', subscriptionWith({}, item(100, 'day')), 1100, 11],
  ['bills on June 12 and 26', subscriptionWith({current_period_end: localTime(6, 12)}, item(100, 'week', 2)), 200, 2],
  ['is in its last period', subscriptionWith({cancel_at_period_end: true}, item(100, 'day')), 0, 0],
  ['ends before its next period', subscriptionWith({cancel_at: localTime(6, 15)}, item(100, 'day')), 0, 0],
  ['ends together with its period', subscriptionWith({cancel_at: localTime(6, 20)}, item(100, 'day')), 0, 0],
  [
    'bills on June 20 and 21, and ends at the time of the next invoice',
    subscriptionWith({cancel_at: localTime(6, 22)}, item(100, 'day')),
    200,
    2,
  ],
  [
    'begins on June 29, after its trial',
    subscriptionWith({status: 'trialing', trial_end: localTime(6, 29), current_period_end: localTime(7, 9)}),
    5000,
    1,
  ],
  ['is free', subscriptionWith({}, item(0)), 0, 0],
  ['has an unpaid invoice', subscriptionWith({status: 'past_due'}), 5000, 1],
])('forecast for a subscription that %s', (_, subscription, expected, invoiceCount) => {
  // With the status 'unpaid', a subscription bills nothing more, so the second one doesn't count.
  expect(forecastThisMonth([subscription, subscriptionWith({status: 'unpaid'})], now)).toMatchObject({
    expected,
    invoiceCount,
    subscriptionCount: 1,
  })
})

test('only received payments count, in the month of their receipt', () => {
  const charge = (amount: number, created: number, status = 'succeeded'): HistoryEntry => ({
    id: 'c',
    amount,
    created,
    status,
  })
  const cash = {type: 'paid_out_of_band_invoice', amount_due: 0, amount_paid: 0, subtotal: 800, total: 800} as const
  const payments = [
    charge(1, localTime(6, 1, 0)),
    charge(10, localTime(6, 1, 0) - 1),
    charge(100, localTime(5, 1, 0)),
    charge(1000, localTime(5, 1, 0) - 1),
    charge(10000, localTime(6, 5), 'failed'),
    {...cash, id: 'in', created: localTime(5, 3), status_transitions: {paid_at: localTime(6, 3)}},
  ]
  const sums = summaryOf({payments, subscriptions: [], unpaidInvoices: []}, now)
  expect(sums).toMatchObject({paidThisMonth: 801, paidLastMonth: 110})
})
