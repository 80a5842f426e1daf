import type {Invoice} from '#/core/paymentRecords'
import {capitalize} from '#/core/text'
import {type Look, looks} from '#/money/looks'
import {type BillState, billState, isOverdue} from '#/money/states'
import {palette} from '#/ui/palette'

/** A bill as its payer looks at it. */
export type PayerView = {
  /** As it was when they opened it. */
  invoice: Invoice
  /** It may have been paid or canceled since. */
  status?: string | null
  /** Its payment has begun: a bank takes some days. */
  isUnderWay?: boolean
  /** What is shown is the payment, not what is to be paid. */
  isPaidInvoice?: boolean
}

export const payerState = ({invoice, status, isPaidInvoice}: PayerView, now?: number) =>
  billState({...invoice, status, paid: isPaidInvoice}, {isPayer: true, now})

const {green, orange} = palette
const payerLooks: Partial<Record<BillState, Look>> = {
  byHand: {word: 'Paid by cash/check', color: green},
  paid: {word: 'Paid', color: green},
  late: {word: 'Overdue', color: '#EF4444'},
}

export const payerLook = (view: PayerView, now?: number): Look =>
  view.isUnderWay
    ? looks.processing
    : (payerLooks[payerState(view, now)] ?? {word: capitalize(view.status ?? ''), color: orange})

/** A bill that is paid here was late all the same. */
export const wasLate = ({invoice, isPaidInvoice, isUnderWay}: PayerView) =>
  !isPaidInvoice && !isUnderWay && isOverdue(invoice, {isPayer: true})

/** What was paid, or is to be paid. */
export function amountOf({invoice, isPaidInvoice}: PayerView) {
  if (!isPaidInvoice) return invoice.amount_due
  return invoice.paid_out_of_band ? invoice.total : invoice.amount_paid
}

export const savingsOf = (view: PayerView) => Math.max(0, (view.invoice.subtotal || 0) - amountOf(view))

/** Paid or canceled: nothing comes of it any more. */
export const isSettled = (view: PayerView) => ['byHand', 'paid', 'void'].includes(payerState(view))

/** A bill without a due date is charged by itself. */
export const mayPay = (view: PayerView, hasMethod: boolean) =>
  hasMethod &&
  !isSettled(view) &&
  !view.isUnderWay &&
  Boolean(view.invoice.due_date) &&
  !view.invoice.metadata?.toBePaidOutOfBand

/** How a bill stands that is paid by cash or check; nothing for others, nor once it is canceled. */
export function cashState(view: PayerView) {
  const state = payerState(view)
  if (!view.invoice.metadata?.toBePaidOutOfBand || state === 'void') return
  return state === 'byHand' ? 'paid' : 'due'
}
