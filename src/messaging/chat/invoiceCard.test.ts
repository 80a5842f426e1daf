import type {Invoice} from '#/core/paymentRecords'
import {invoiceCard} from './invoiceCard'

const openInvoice = {
  id: 'in_1',
  status: 'open',
  number: '42',
  amount_due: 1250,
  amount_paid: 900,
  collection_method: 'send_invoice',
  due_date: Date.parse('2026-11-03T12:00') / 1000,
  status_transitions: {paid_at: Date.parse('2026-10-02T12:00') / 1000},
} as Invoice
const withPaymentStatus = (status: string) => ({payment_intent: {status}})

test.each<[string, Partial<Invoice>, string, string, boolean]>([
  ['Invoice Due', {}, '$12.50', 'Due on Nov 3, 2026', false],
  ['Invoice Due', {payment_intent: 'pi_1', due_date: null}, '$12.50', 'Invoice #42', false],
  [
    'Invoice Paid',
    {status: 'paid', collection_method: 'charge_automatically', ...withPaymentStatus('succeeded')},
    '$9.00',
    'Paid on Oct 2, 2026',
    false,
  ],
  ['Invoice Canceled', {status: 'void'}, '$12.50', 'Invoice #42', false],
  ['Unpaid Invoice', withPaymentStatus('requires_confirmation'), '$12.50', 'Due on Nov 3, 2026', true],
  ['Action Required', withPaymentStatus('requires_action'), '$12.50', 'Due on Nov 3, 2026', false],
  [
    'Processing Payment',
    {...withPaymentStatus('processing'), collection_method: 'charge_automatically'},
    '$12.50',
    'Payment will be processed automatically',
    true,
  ],
])('%s with %o', (heading, changes, amount, detail, isPending) => {
  const card = invoiceCard({...openInvoice, ...changes})
  expect({...card, details: card.details[0]}).toMatchObject({heading, amount, details: detail, isPending})
  expect(Boolean(card.requiredAction)).toBe(heading === 'Action Required')
})
