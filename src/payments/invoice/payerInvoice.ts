import type {Invoice} from '#/core/paymentRecords'
import {capitalize} from '#/core/text'
import {exactAmount} from '#/money/amounts'
import {type Look, looks} from '#/money/looks'
import {type BillState, billState, chargingState} from '#/money/states'
import {palette} from '#/ui/palette'

/** A bill as its payer looks at it. */
export type PayerView = {
  invoice: Invoice
  /** What is shown is the payment, not what is to be paid. */
  isPaidInvoice?: boolean
}

export const payerState = ({invoice, isPaidInvoice}: PayerView, now?: number) =>
  billState({...invoice, paid: isPaidInvoice || invoice.paid}, {isPayer: true, now})

/** Its payment has begun: a bank takes some days. */
const isUnderWay = ({invoice}: PayerView) => chargingState(invoice) === 'processing'

const {green, orange} = palette
const payerLooks: Partial<Record<BillState, Look>> = {
  byHand: {word: 'Paid by cash/check', color: green},
  paid: {word: 'Paid', color: green},
  late: {word: 'Overdue', color: '#EF4444'},
}

export const payerLook = (view: PayerView, now?: number): Look =>
  isUnderWay(view)
    ? looks.processing
    : (payerLooks[payerState(view, now)] ?? {word: capitalize(view.invoice.status ?? ''), color: orange})

export const isLate = (view: PayerView, now?: number) => payerState(view, now) === 'late' && !isUnderWay(view)

/** What was paid, or is to be paid. */
export function amountOf(view: PayerView) {
  const {amount_due, amount_paid, total} = view.invoice
  const state = payerState(view)
  return state === 'byHand' ? total : state === 'paid' ? amount_paid : amount_due
}

export const savingsOf = (view: PayerView) => Math.max(0, (view.invoice.subtotal || 0) - amountOf(view))

/** Paid or canceled: nothing comes of it any more. */
export const isSettled = (view: PayerView) => ['byHand', 'paid', 'void'].includes(payerState(view))

/** Why an invoice can't be paid any more. The office may have settled it while its payer was about to pay. */
export function settledText(view: PayerView) {
  if (view.isPaidInvoice) return
  switch (payerState(view)) {
    case 'paid':
      return `${exactAmount(amountOf(view))} has been paid. Thank you!`
    case 'byHand':
      return 'This invoice has been marked as paid. There is nothing left to pay.'
    case 'void':
      return 'This invoice was canceled. There is nothing to pay.'
  }
}

/** A bill without a due date is charged by itself. */
export const mayPay = (view: PayerView, hasMethod: boolean) =>
  hasMethod &&
  !isSettled(view) &&
  !isUnderWay(view) &&
  Boolean(view.invoice.due_date) &&
  !view.invoice.metadata?.toBePaidOutOfBand

/** How a bill stands that is paid by cash or check; nothing for others, nor once it is canceled. */
export function cashState(view: PayerView) {
  const state = payerState(view)
  if (!view.invoice.metadata?.toBePaidOutOfBand || state === 'void') return
  return state === 'byHand' ? 'paid' : 'due'
}
