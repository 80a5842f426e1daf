import type {Invoice} from '#/core/paymentRecords'
import {refusalOf} from './states'
import {invoiceStatusLabel} from './statusLabels'

const now = new Date(2026, 4, 10).getTime()
const past = now / 1000 - 60
const open: Invoice = {
  id: 'in_1',
  status: 'open',
  paid: false,
  collection_method: 'charge_automatically',
  amount_due: 900,
  amount_paid: 0,
  subtotal: 900,
  total: 900,
  created: 0,
}
const refusedCharge = {latest_charge: {status: 'failed', failure_message: 'No funds'}}

test.each<[string, Partial<Invoice>]>([
  ['Retrying', {payment_intent: refusedCharge, next_payment_attempt: past, due_date: past}],
  ['Failed', {payment_intent: refusedCharge}],
  ['Failed', {payment_intent: {status: 'canceled'}, due_date: past}],
  ['Failed', {status: 'uncollectible', collection_method: 'send_invoice'}],
  ['Paid', {status: 'paid', paid: true, due_date: past}],
  ['Processing', {payment_intent: {status: 'processing'}, due_date: past}],
  ['Overdue', {payment_intent: 'pi_1', due_date: past}],
  ['Invoice sent', {collection_method: 'send_invoice', payment_intent: refusedCharge}],
  ['Pending', {payment_intent: 'pi_1'}],
])('an invoice is shown as "%s" with %j', (word, fields) => {
  expect(invoiceStatusLabel({...open, ...fields}, now).word).toBe(word)
})

test('an unpaid invoice shows the error of its payment, or else the error of the last charge', () => {
  const intent = {...refusedCharge, last_payment_error: {message: 'Card expired'}}
  expect(refusalOf({...open, payment_intent: refusedCharge})).toBe('No funds')
  expect(refusalOf({...open, payment_intent: intent})).toBe('Card expired')
})
