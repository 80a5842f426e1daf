import type {Invoice} from '#/core/paymentRecords'
import {amountOf, canPay, cashState, isPastDue, payerStatusLabel, savingsOf, settledText} from './payerInvoice'

const noon = new Date(2026, 4, 10, 12).getTime()
const today = noon / 1000 - 3600
const yesterday = noon / 1000 - 24 * 3600
const open: Invoice = {
  id: 'in_1',
  status: 'open',
  amount_due: 4500,
  amount_paid: 0,
  subtotal: 5000,
  total: 4500,
  created: yesterday,
  due_date: today,
}
const cash = {type: 'paid_out_of_band_invoice', paid_out_of_band: true, amount_due: 0, due_date: yesterday} as const

test.each<[string, boolean, Partial<Invoice>, boolean?]>([
  ['Open', true, {}],
  ['Overdue', true, {due_date: yesterday}],
  ['Paid', false, {status: 'paid', due_date: yesterday}],
  // `isPaidInvoice` is true: the invoice was already paid when its screen was opened.
  ['Paid', false, {due_date: yesterday}, true],
  ['Paid by cash/check', false, {...cash, status: 'paid'}, true],
  ['Void', false, {status: 'void', due_date: yesterday}],
  // A bank payment takes some days.
  ['Processing', false, {due_date: yesterday, payment_intent: {status: 'processing'}}],
  // Without a due date, the invoice is charged automatically.
  ['Open', false, {due_date: null}],
  // Has to be paid by cash or check.
  ['Open', false, {metadata: {toBePaidOutOfBand: 'true'}}],
])(
  'an invoice is shown as "%s", its payer can pay it in the app: %s, with %j',
  (word, isPayable, fields, isPaidInvoice = false) => {
    const view = {invoice: {...open, ...fields}, isPaidInvoice}
    expect(payerStatusLabel(view, noon).word).toBe(word)
    expect(isPastDue(view, noon)).toBe(word === 'Overdue')
    // The second argument says whether there is a payment method.
    expect(canPay(view, true)).toBe(isPayable)
    expect(canPay(view, false)).toBe(false)
  },
)

test.each([
  ['open', 'due'],
  // Canceled and free invoices need no cash payment. Free ones have the status "paid".
  ['void', undefined],
  ['paid', undefined],
])('state of the cash payment for an invoice with the status "%s": %s', (status, state) => {
  expect(cashState({invoice: {...open, status, metadata: {toBePaidOutOfBand: 'true'}}})).toBe(state)
})

test.each<[string, Partial<Invoice>]>([
  ['$45.00 has been paid', {status: 'paid', amount_paid: 4500}],
  ['marked as paid', {status: 'paid', paid_out_of_band: true}],
  ['canceled', {status: 'void'}],
])('tells the payer why an invoice can’t be paid any more: %s', (reason, fields) => {
  expect(settledText({invoice: {...open, ...fields}})).toContain(reason)
})

test.each<[number, number, Partial<Invoice>, boolean]>([
  [4500, 500, {}, false],
  [4500, 500, {amount_due: 0, amount_paid: 4500}, true],
  [4500, 500, cash, true],
  [5200, 0, {amount_due: 5200}, false],
  [4500, 500, {status: 'paid', amount_due: 0, amount_paid: 4500}, false],
])('an invoice shows %d cents, and %d saved, with %j', (amount, savings, fields, isPaidInvoice) => {
  const view = {invoice: {...open, ...fields}, isPaidInvoice}
  expect([amountOf(view), savingsOf(view)]).toEqual([amount, savings])
})
