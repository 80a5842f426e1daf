import type {Invoice} from '#/core/paymentRecords'
import {capitalize} from '#/core/text'
import {formatCents} from '#/money/amounts'
import {chargingState, type InvoiceState, invoiceState} from '#/money/states'
import {type StatusLabel, statusLabels} from '#/money/statusLabels'
import {palette} from '#/ui/palette'

/** An invoice as its payer sees it. */
export type PayerInvoice = {
  invoice: Invoice
  /** Whether the invoice was already paid when its screen was opened. */
  isPaidInvoice?: boolean
}

const payerState = ({invoice, isPaidInvoice}: PayerInvoice, now?: number) =>
  invoiceState({...invoice, paid: isPaidInvoice || invoice.paid}, {isPayer: true, now})

/** Whether the payment has begun. A bank takes some days to complete it. */
const isProcessing = ({invoice}: PayerInvoice) => chargingState(invoice) === 'processing'

const {green, orange} = palette
const payerLabels: Partial<Record<InvoiceState, StatusLabel>> = {
  paidManually: {word: 'Paid by cash/check', color: green},
  paid: {word: 'Paid', color: green},
  overdue: {word: 'Overdue', color: '#EF4444'},
}

export const payerStatusLabel = (view: PayerInvoice, now?: number): StatusLabel =>
  isProcessing(view)
    ? statusLabels.processing
    : (payerLabels[payerState(view, now)] ?? {word: capitalize(view.invoice.status ?? ''), color: orange})

/** Whether the invoice is overdue and no bank is paying it yet. */
export const isPastDue = (view: PayerInvoice, now?: number) =>
  payerState(view, now) === 'overdue' && !isProcessing(view)

/** The amount that was paid, or has to be paid. */
export function amountOf(view: PayerInvoice) {
  const {amount_due, amount_paid, total} = view.invoice
  const state = payerState(view)
  return state === 'paidManually' ? total : state === 'paid' ? amount_paid : amount_due
}

export const savingsOf = (view: PayerInvoice) => Math.max(0, (view.invoice.subtotal || 0) - amountOf(view))

/** Whether nothing is left to pay: the invoice is paid or canceled. */
export const isSettled = (view: PayerInvoice) => ['paidManually', 'paid', 'void'].includes(payerState(view))

/** Tells the payer why an invoice can't be paid any more. An admin may have settled it while its screen was open. */
export function settledText(view: PayerInvoice) {
  if (view.isPaidInvoice) return
  switch (payerState(view)) {
    case 'paid':
      return `${formatCents(amountOf(view))} has been paid. Thank you!`
    case 'paidManually':
      return 'This invoice has been marked as paid. There is nothing left to pay.'
    case 'void':
      return 'This invoice was canceled. There is nothing to pay.'
  }
}

/**
 * Whether the payer can pay the invoice here. They can't if it is charged automatically (then it has no due date), or
 * if they have to pay by cash or check.
 */
export const canPay = (view: PayerInvoice, hasPaymentMethod: boolean) =>
  hasPaymentMethod &&
  !isSettled(view) &&
  !isProcessing(view) &&
  Boolean(view.invoice.due_date) &&
  !view.invoice.metadata?.toBePaidOutOfBand

/**
 * State of a payment by cash or check: due or paid. Undefined for other invoices, for canceled ones, and for free ones,
 * which count as paid without any payment.
 */
export function cashState(view: PayerInvoice) {
  const state = payerState(view)
  if (!view.invoice.metadata?.toBePaidOutOfBand || state === 'void' || state === 'paid') return
  return state === 'paidManually' ? 'paid' : 'due'
}
