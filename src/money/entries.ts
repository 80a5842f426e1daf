import type {HistoryEntry, Invoice, Subscription} from '#/core/paymentRecords'
import {capitalize} from '#/core/text'
import {palette} from '#/ui/palette'
import {formatCents} from './amounts'
import {dayOf, dayWithYearIfNeeded, shortDayOf} from './dates'
import type {EntryTexts} from './EntryRow'
import {
  billingIntervalOf,
  firstLineOf,
  frequencyText,
  paidAt,
  paymentAmount,
  periodText,
  priceOf,
  productText,
  purchaseOf,
} from './purchases'
import {chargingState, isInLastPeriod, isOverdue, paymentState, type Viewer} from './states'
import {statusLabels} from './statusLabels'

// Rows for invoices, subscriptions and payments, worded for admins or for payers.

const timeFields = ['due_date', 'next_payment_attempt', 'created'] as const

/**
 * Sorts invoices by due date. Invoices without a due date come last. For payers, these are sorted by next payment
 * attempt. Invoices without a next attempt come last, by creation date.
 */
export function byDueDate({isPayer}: Viewer = {}) {
  const sortFields = isPayer ? timeFields : timeFields.slice(0, 1)
  return (one: Invoice, other: Invoice) => {
    const time = sortFields.find(name => one[name] || other[name])
    return time ? (one[time] || Number.MAX_SAFE_INTEGER) - (other[time] || Number.MAX_SAFE_INTEGER) : 0
  }
}

/** Says that an invoice without a due date is paid automatically, or that this has failed for good. */
export function autoPaymentNote(invoice: Invoice, day: (seconds?: number | null) => string) {
  if (chargingState(invoice) === 'failed') return {text: statusLabels.failed.word, color: palette.red}
  const {next_payment_attempt} = invoice
  return {text: `Auto-payment${next_payment_attempt ? ` on ${day(next_payment_attempt)}` : ''}`}
}

export function invoiceEntryTexts(invoice: Invoice, {isPayer, now = Date.now()}: Viewer = {}): EntryTexts {
  const {amount_due, due_date} = invoice
  const isProcessing = chargingState(invoice) === 'processing'
  const isPastDue = !isProcessing && isOverdue(invoice, {isPayer, now})
  const texts = {
    title: firstLineOf(invoice) ?? 'Invoice Payment',
    amount: formatCents(amount_due),
    isOverdue: isPastDue,
  }
  const color = isPastDue ? palette.red : undefined
  const processingNote = isProcessing && {text: statusLabels.processing.word}
  if (isPayer) {
    const dueNote = due_date ? {text: `Due ${shortDayOf(due_date)}`, color} : autoPaymentNote(invoice, shortDayOf)
    return {...texts, note: processingNote || dueNote}
  }
  const dueNote = due_date ? `Due ${dayWithYearIfNeeded(due_date, now)}` : 'Due now'
  return {...texts, detail: processingNote || {text: isPastDue ? 'Overdue' : dueNote, color}}
}

export function subscriptionEntryTexts(
  subscription: Subscription,
  {isPayer, now = Date.now()}: Viewer = {},
): EntryTexts {
  const {current_period_end} = subscription
  const recurring = billingIntervalOf(subscription)
  const interval = isPayer ? capitalize(frequencyText(recurring)) : periodText(recurring)
  const day = isPayer ? shortDayOf(current_period_end) : dayWithYearIfNeeded(current_period_end, now)
  return {
    title: productText(subscription),
    amount: `${formatCents(priceOf(subscription))} / ${interval}`,
    [isPayer ? 'note' : 'detail']: {text: `${isInLastPeriod(subscription) ? 'Cancels' : 'Renews'} ${day}`},
  }
}

export function paymentEntryTexts(entry: HistoryEntry, {isPayer, now = Date.now()}: Viewer = {}): EntryTexts {
  const state = paymentState(entry)
  // Payers know whether they paid by cash or check, so "Paid" is enough for them.
  const {word, color} = statusLabels[isPayer && state === 'paidManually' ? 'paid' : state]
  const time = paidAt(entry)
  return {
    title: purchaseOf(entry) || entry.description || 'Payment',
    detail: {text: isPayer ? dayOf(time) : dayWithYearIfNeeded(time, now)},
    amount: formatCents(paymentAmount(entry)),
    note: {text: word, color, hasDot: true},
  }
}
