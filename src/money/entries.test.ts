import type {Charge, Interval, Invoice, Subscription} from '#/core/paymentRecords'
import {byDueDate, invoiceEntryTexts, paymentEntryTexts, subscriptionEntryTexts} from './entries'

const seconds = (month: number, day: number) => new Date(2026, month - 1, day, 9).getTime() / 1000
const invoice: Invoice = {id: 'in', amount_due: 1250, amount_paid: 0, subtotal: 0, total: 1000, created: seconds(1, 1)}

test('invoices are sorted by due date, then by next automatic payment, then by age', () => {
  const invoices: Invoice[] = [
    {...invoice, id: 'new', created: seconds(2, 2)},
    {...invoice, id: 'old'},
    {...invoice, id: 'charged later', next_payment_attempt: seconds(3, 5)},
    {...invoice, id: 'charged', next_payment_attempt: seconds(3, 1)},
    {...invoice, id: 'due later', due_date: seconds(3, 9)},
    {...invoice, id: 'due', due_date: seconds(3, 2), next_payment_attempt: seconds(9, 9)},
  ]
  const order = ['due', 'due later', 'charged', 'charged later', 'old', 'new']
  expect(invoices.toSorted(byDueDate({isPayer: true})).map(({id}) => id)).toEqual(order)
  // For admins, invoices without a due date stay in the order in which the server lists them.
  const adminOrder = ['due', 'due later', 'new', 'old', 'charged later', 'charged']
  expect(invoices.toSorted(byDueDate()).map(({id}) => id)).toEqual(adminOrder)
})

/** An automatic payment was attempted and refused. */
const refusedPayment: Partial<Invoice> = {
  status: 'open',
  paid: false,
  collection_method: 'charge_automatically',
  payment_intent: {status: 'requires_payment_method'},
}

test.each([
  [{due_date: seconds(3, 9)}, 'Due Mar 9', 'Overdue'],
  [{due_date: seconds(3, 10)}, 'Due Mar 10', 'Overdue'],
  [{due_date: seconds(6, 5)}, 'Due Jun 5', 'Due Jun 5'],
  [{next_payment_attempt: seconds(3, 12)}, 'Auto-payment on Mar 12', 'Due now'],
  [{}, 'Auto-payment', 'Due now'],
  [{...refusedPayment, next_payment_attempt: seconds(3, 12)}, 'Auto-payment on Mar 12', 'Due now'],
  [refusedPayment, 'Failed', 'Due now'],
  [{status: 'open', due_date: seconds(3, 9), payment_intent: {status: 'processing'}}, 'Processing', 'Processing'],
])(
  'on the evening of March 10, an invoice with %j shows "%s" to its payer and "%s" to admins',
  (state, note, detail) => {
    const now = new Date(2026, 2, 10, 20).getTime()
    const forPayer = invoiceEntryTexts({...invoice, ...state}, {isPayer: true, now})
    expect(forPayer).toMatchObject({amount: '$12.50', note: {text: note}, isOverdue: note === 'Due Mar 9'})
    const forAdmin = invoiceEntryTexts({...invoice, ...state}, {now})
    expect(forAdmin).toMatchObject({amount: '$12.50', detail: {text: detail}, isOverdue: detail === 'Overdue'})
  },
)

function subscription(interval: Interval, interval_count: number, more: Partial<Subscription> = {}): Subscription {
  const item = (name: string, unit_amount: number, quantity?: number) => ({
    price: {id: name, unit_amount, recurring: {interval, interval_count}, product: {name}},
    quantity,
  })
  return {
    id: 'sub',
    current_period_end: seconds(4, 1),
    items: {data: [item('Bus', 500, 2), item('Club', 2000)]},
    ...more,
  }
}

test.each([
  [subscription('month', 1), 'Monthly', 'month', 'Renews Apr 1'],
  [subscription('month', 3, {cancel_at_period_end: true}), 'Every 3 months', '3 months', 'Cancels Apr 1'],
  [subscription('day', 1, {cancel_at: seconds(6, 1)}), 'Daily', 'day', 'Renews Apr 1'],
])('a subscription shows its price and when it renews or ends', (subscription, payerInterval, adminInterval, text) => {
  const title = 'Bus (2), Club'
  const now = seconds(3, 10) * 1000
  expect(subscriptionEntryTexts(subscription, {isPayer: true})).toEqual({
    title,
    amount: `$30.00 / ${payerInterval}`,
    note: {text},
  })
  expect(subscriptionEntryTexts(subscription, {now})).toEqual({
    title,
    amount: `$30.00 / ${adminInterval}`,
    detail: {text},
  })
})

test('a payment shows what it was for, and a refused one never counts as paid', () => {
  const lines = {
    data: [
      {description: 'Service Fee', amount: 37, metadata: {type: 'serviceFee' as const}},
      {description: 'Trip', amount: 963},
    ],
  }
  const charge: Charge = {
    id: 'ch',
    amount: 1000,
    created: seconds(1, 5),
    status: 'succeeded',
    invoice: {...invoice, lines},
  }
  expect(paymentEntryTexts(charge, {isPayer: true})).toMatchObject({
    title: 'Trip',
    detail: {text: 'Jan 5, 2026'},
    amount: '$10.00',
    note: {text: 'Paid'},
  })
  expect(paymentEntryTexts({...charge, status: 'failed'}, {isPayer: true}).note?.text).toBe('Failed')
  expect(paymentEntryTexts({...charge, invoice: 'in'}, {isPayer: true}).title).toBe('Payment')
  const cash = {...invoice, type: 'paid_out_of_band_invoice' as const, lines}
  const texts = {title: 'Trip', amount: '$10.00'}
  expect(paymentEntryTexts(cash, {isPayer: true})).toMatchObject({...texts, note: {text: 'Paid'}})
  expect(paymentEntryTexts(cash)).toMatchObject({...texts, note: {text: 'Paid manually'}})
})
