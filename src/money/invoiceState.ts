import type {Invoice} from '#/core/paymentRecords'

const asRecord = <Kind extends object>(related?: Kind | string | null) => (typeof related === 'object' ? related : null)

/** Whether the processor still tries to charge an invoice, or has given up, and what the bank said. */
export function chargingOf(invoice: Invoice) {
  const {collection_method, status, paid, next_payment_attempt} = invoice
  const intent = asRecord(invoice.payment_intent)
  const charge = asRecord(intent?.latest_charge)
  const isRefused =
    Boolean(intent?.last_payment_error) ||
    ['requires_payment_method', 'canceled'].includes(intent?.status ?? '') ||
    charge?.status === 'failed' ||
    Boolean(charge?.failure_code)
  const isOwed = collection_method === 'charge_automatically' && status === 'open' && paid === false
  return {
    isRetrying: isOwed && Boolean(next_payment_attempt),
    hasFailed: status === 'uncollectible' || (isOwed && !next_payment_attempt && isRefused),
    failureMessage: intent?.last_payment_error?.message || charge?.failure_message || undefined,
  }
}

const [green, blue, orange, red] = ['#2DD881', '#6EC5FF', '#F6AD55', '#FC8181'] as const

/** How an invoice stands, in the word and colour of its row. */
export function invoiceState(invoice: Invoice, now = Date.now()) {
  const {isRetrying, hasFailed} = chargingOf(invoice)
  if (isRetrying) return {word: 'Retrying', color: orange}
  if (hasFailed) return {word: 'Failed', color: red}
  if (invoice.paid) return {word: 'Paid', color: green}
  if (asRecord(invoice.payment_intent)?.status === 'processing') return {word: 'Processing', color: blue}
  if (invoice.due_date && invoice.due_date * 1000 < now) return {word: 'Overdue', color: orange}
  return {word: invoice.collection_method === 'send_invoice' ? 'Invoice sent' : 'Pending', color: blue}
}
