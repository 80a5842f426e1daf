import type {Invoice} from '#/core/paymentRecords'
import {dayWithYearIfNeeded} from '#/money/dates'
import {type InvoiceState, invoiceState, isPaid} from '#/money/states'
import type {StatusLabel} from '#/money/statusLabels'
import {palette} from '#/ui/palette'

/** Whether an invoice is for a trial period. The processor creates it with $0, and lists leave it out. */
export const isTrialInvoice = (invoice: Invoice) =>
  isPaid(invoice) &&
  !invoice.total &&
  (invoice.lines?.data ?? []).some(({description}) => description?.startsWith('Trial period for'))

const paid = {word: 'Paid', color: '#10b981'}
const labels: Partial<Record<InvoiceState, StatusLabel>> = {
  paid,
  paidManually: paid,
  overdue: {word: 'Overdue', color: '#ef4444'},
}

/** Status of an invoice in the list of its subscription. */
export function subscriptionInvoiceStatusLabel(invoice: Invoice, now = Date.now()): StatusLabel {
  const {status, due_date} = invoice
  const day = due_date ? dayWithYearIfNeeded(due_date, now) : status === 'open' && 'now'
  const word = day && status !== 'void' ? `Due ${day}` : (status ?? '')
  return labels[invoiceState(invoice, {now})] ?? {word, color: palette.gray}
}
