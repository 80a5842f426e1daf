import type {Invoice} from '#/core/paymentRecords'
import {capitalize} from '#/core/text'
import {isDayOverdue} from '#/money/states'
import {palette} from '#/ui/palette'

/** A bill as its payer looks at it. */
export type PayerView = {
  invoice: Invoice
  /** It may have been paid since the bill came. */
  status?: string | null
  /** What is shown is the payment, not what is to be paid. */
  isPaidInvoice?: boolean
}

const {green, orange} = palette
const red = '#EF4444'

/** As it was when its payer opened it: a bill that is paid there stays late, a canceled one never is. */
export const isLate = ({invoice, isPaidInvoice}: PayerView, now?: number) =>
  !isPaidInvoice && invoice.status !== 'void' && isDayOverdue(invoice, now)

/** Only a payment history marks such a bill with a type. */
export const isPaidByCash = ({invoice, isPaidInvoice}: PayerView) =>
  Boolean(isPaidInvoice && (invoice.type === 'paid_out_of_band_invoice' || invoice.paid_out_of_band))

export function payerState(view: PayerView, now?: number) {
  if (isPaidByCash(view)) return {word: 'Paid by cash/check', color: green}
  if (view.isPaidInvoice || view.status === 'paid') return {word: 'Paid', color: green}
  return isLate(view, now) ? {word: 'Overdue', color: red} : {word: capitalize(view.status ?? ''), color: orange}
}

/** What was paid, or is to be paid. */
export function amountOf({invoice, isPaidInvoice}: PayerView) {
  if (!isPaidInvoice) return invoice.amount_due
  return invoice.paid_out_of_band ? invoice.total : invoice.amount_paid
}

export const savingsOf = (view: PayerView) => Math.max(0, (view.invoice.subtotal || 0) - amountOf(view))

/** A bill without a due date is charged by itself. */
export const mayPay = ({invoice, status, isPaidInvoice}: PayerView, hasMethod: boolean) =>
  status !== 'paid' &&
  status !== 'void' &&
  hasMethod &&
  Boolean(invoice.due_date) &&
  !isPaidInvoice &&
  !invoice.metadata?.toBePaidOutOfBand
