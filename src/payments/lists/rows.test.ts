/*
 * Checks the row builders and the record search against a few hand-made records. Each table
 * spreads small changes over a base record and compares with `toMatchObject`, so an expectation
 * names just the fields that its case is about. The search tests pass records to `searchRecords`
 * together with the text function of their kind, and count the matches.
 */
import type {Charge, HistoryEntry, Invoice, Price, Subscription} from '#/core/paymentRecords'
import {invoiceSearchTexts, paymentSearchTexts, searchRecords, subscriptionSearchTexts} from '../searchRecords'
import {invoiceRow, paymentRow, subscriptionRow} from './rows'

/**
 * Noon in the local time zone, in seconds as the records store it. Noon keeps the calendar day far
 * from midnight. Months count from 1 here but from 0 in `Date`, hence `month - 1`: `localNoon(8,
 * 1)` is August 1.
 */
const localNoon = (month: number, day: number) => new Date(2025, month - 1, day, 12).getTime() / 1000
/**
 * In milliseconds, unlike the records. It lies between the trial ends of July 1 and September 1
 * used below, so one trial is over and the other is still ahead.
 */
const now = localNoon(8, 1) * 1000

/**
 * The lines add up to the total: 150 + 4850 = 5000 cents. The rows are expected to name just
 * "Field trip", without the service fee. One empty discount is enough for `isDiscounted`, since
 * only the length of the list counts.
 */
const invoice: Invoice = {
  id: 'in_1',
  status: 'open',
  paid: false,
  collection_method: 'send_invoice',
  customer_name: 'Ann Lee',
  amount_due: 5000,
  amount_paid: 0,
  subtotal: 5000,
  total: 5000,
  created: localNoon(1, 5),
  metadata: {wfChildID: '7'},
  discounts: [{}],
  lines: {
    data: [
      {description: 'Service fee', amount: 150, metadata: {type: 'serviceFee'}},
      {description: 'Field trip', amount: 4850},
    ],
  },
}
const charge: Charge = {id: 'ch_1', amount: 5050, created: localNoon(1, 5), status: 'succeeded'}
/**
 * Nothing is due any more while `total` is still 5000, so the expected "$50" shows that the row
 * doesn't use `amount_due`. Likewise `paid_at` differs from `created` to tell the two dates apart.
 */
const inCash: HistoryEntry = {
  ...invoice,
  type: 'paid_out_of_band_invoice',
  paid: true,
  amount_due: 0,
  status_transitions: {paid_at: localNoon(2, 6)},
}

// `invoice` can be a whole record or just its ID. With the ID alone, the discount is unknown and
// the purchase comes from the charge's own description.
test.each<[string, HistoryEntry, object]>([
  ['a purchase', charge, {name: 'Customer', purchase: 'Payment', amount: '$50.50', date: 'Paid on Jan 5, 2025'}],
  ['a refused card', {...charge, status: 'failed'}, {state: {word: 'Failed'}, date: 'Created on Jan 5, 2025'}],
  ['a paid bill', {...charge, invoice}, {purchase: 'Field trip', childID: '7', isDiscounted: true}],
  ['a bill without details', {...charge, invoice: 'in_1', description: 'Bus'}, {purchase: 'Bus', isDiscounted: false}],
  [
    'cash',
    inCash,
    {amount: '$50', date: 'Paid on Feb 6, 2025', state: {word: 'Paid manually'}, purchase: 'Field trip'},
  ],
  ['cash for an invoice without lines', {...inCash, lines: undefined}, {purchase: 'Invoice Payment'}],
])('the payment history shows %s', (_, entry, row) => {
  expect(paymentRow(entry)).toMatchObject(row)
})

test('an open invoice shows when it was created', () => {
  const row = {name: 'Ann Lee', amount: '$50', date: 'Created on Jan 5, 2025', state: {word: 'Invoice sent'}}
  expect(invoiceRow(invoice, now)).toMatchObject(row)
})

/**
 * `unit_amount` is in cents. An item without a quantity counts once, and one without `recurring`
 * is expected to be billed monthly.
 */
const item = (name: string, unit_amount: number, quantity?: number, recurring: Price['recurring'] = null) => ({
  price: {id: name, unit_amount, recurring, product: {name}},
  quantity,
})
/**
 * 2 × 500 + 3000 = 4000 cents, shown as "$40/month".
 */
const lunches: Subscription = {
  id: 'sub_1',
  status: 'active',
  customer: {id: 'cus_1', name: 'Ann Lee', email: 'ann@example.org'},
  items: {data: [item('Lunch', 500, 2), item('Bus', 3000)]},
  created: localNoon(1, 5),
}
const quarterly = item('Camp', 12000, 1, {interval: 'month', interval_count: 3})

// The spread is shallow: a case that sets `customer` replaces the whole customer, name and e-mail
// included. `warning: undefined` has to be written out, since `toMatchObject` ignores fields that
// an expectation leaves out. A `cancel_at` equal to `current_period_end` must suppress the warning
// just as `cancel_at_period_end` does.
test.each<[Partial<Subscription>, object]>([
  [{}, {purchase: 'Lunch (2), Bus', amount: '$40/month', state: {word: 'Active'}, date: 'Started on Jan 5, 2025'}],
  [{items: {data: [quarterly]}}, {purchase: 'Camp', amount: '$120/3 months'}],
  [
    {items: undefined, customer: 'cus_1'},
    {purchase: 'Subscription', name: 'Customer'},
  ],
  [{collection_method: 'send_invoice'}, {state: {word: 'Invoice sent'}}],
  [{collection_method: 'send_invoice', status: 'past_due'}, {state: {word: 'Overdue'}}],
  [{status: 'trialing', trial_end: localNoon(9, 1)}, {state: {word: 'Starts Sep 1'}}],
  [{status: 'trialing', trial_end: localNoon(7, 1)}, {state: {word: 'Active'}}],
  [{status: 'incomplete_expired'}, {state: {word: 'Unpaid'}}],
  [{cancel_at: localNoon(9, 1)}, {date: 'Started on Jan 5, 2025\nEnds on Sep 1, 2025'}],
  [
    {status: 'trialing', trial_end: localNoon(9, 1), current_period_end: localNoon(9, 1), cancel_at_period_end: true},
    {date: 'Started on Jan 5, 2025\nCanceled before its first invoice'},
  ],
  [{customer: {id: 'cus_1', hasLeft: true}}, {warning: 'No longer a member'}],
  [{customer: {id: 'cus_1', hasLeft: true}, cancel_at_period_end: true}, {warning: undefined}],
  [{customer: {id: 'cus_1', hasLeft: true}, cancel_at: 9, current_period_end: 9}, {warning: undefined}],
  [{customer: {id: 'cus_1', hasLeft: true}, status: 'canceled'}, {warning: undefined}],
])('a subscription with %j', (fields, row) => {
  expect(subscriptionRow({...lunches, ...fields}, now)).toMatchObject(row)
})

// The search compares amounts in cents. The row shows "Payment" if there is no description, but the search doesn't know
// this word.
test.each([
  ['5050', 1],
  ['50.50', 0],
  ['payment', 0],
  ['  ', 1],
])('a search for "%s" finds %d payment of $50.50 without a description', (query, count) => {
  expect(searchRecords([charge], query, paymentSearchTexts)).toHaveLength(count)
})

test('a search finds records whose joined texts contain the whole query, including its spaces', () => {
  // Two spaces, since the e-mail address between the name and the amount is missing.
  expect(searchRecords([invoice], 'lee  5000', invoiceSearchTexts)).toHaveLength(1)
  expect(searchRecords([{...inCash, lines: undefined}], 'invoice payment', paymentSearchTexts)).toHaveLength(1)
  // The query spans the end of the e-mail address and the start of the product text, and ignores
  // case.
  expect(searchRecords([lunches], 'ORG lunch (2)', subscriptionSearchTexts)).toHaveLength(1)
  expect(searchRecords([lunches], 'lunch ', subscriptionSearchTexts)).toHaveLength(1)
  // "Lunch" is followed by a space and its quantity, but no space follows "Bus". A trimmed query
  // would find both.
  expect(searchRecords([lunches], 'bus ', subscriptionSearchTexts)).toHaveLength(0)
})
