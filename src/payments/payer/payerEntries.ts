import type {HistoryEntry, Invoice, Subscription} from '#/core/paymentRecords'
import {capitalize} from '#/core/text'
import {exactAmount} from '#/money/amounts'
import {dayOf, shortDayOf} from '#/money/dates'
import type {EntryTexts} from '#/money/EntryRow'
import {looks} from '#/money/looks'
import {firstLineOf, paidAt, paymentAmount, priceOf, productText, purchaseOf, rhythmOf} from '#/money/purchases'
import {chargingState, isInLastPeriod, isLate, paymentState} from '#/money/states'
import {palette} from '#/ui/palette'

const times = ['due_date', 'next_payment_attempt', 'created'] as const

/** Bills with a due date come first, then what is charged by itself, then the others: the earliest first in each. */
export function byDueDate(one: Invoice, other: Invoice) {
  const time = times.find(name => one[name] || other[name])
  return time ? (one[time] || Number.POSITIVE_INFINITY) - (other[time] || Number.POSITIVE_INFINITY) : 0
}

export function dueEntry(invoice: Invoice, now?: number): EntryTexts {
  const {amount_due, due_date, next_payment_attempt} = invoice
  const nextTry = next_payment_attempt ? ` on ${shortDayOf(next_payment_attempt)}` : ''
  const isUnderWay = chargingState(invoice) === 'processing'
  const isOverdue = !isUnderWay && isLate(invoice, {isPayer: true, now})
  return {
    title: firstLineOf(invoice) ?? 'Invoice Payment',
    amount: exactAmount(amount_due),
    note: {
      text: isUnderWay ? looks.processing.word : due_date ? `Due ${shortDayOf(due_date)}` : `Auto-payment${nextTry}`,
      color: isOverdue ? palette.red : undefined,
    },
    isLate: isOverdue,
  }
}

export const planEntry = (subscription: Subscription): EntryTexts => ({
  title: productText(subscription),
  amount: `${exactAmount(priceOf(subscription))} / ${capitalize(rhythmOf(subscription))}`,
  note: {text: `${isInLastPeriod(subscription) ? 'Cancels' : 'Renews'} ${shortDayOf(subscription.current_period_end)}`},
})

export function paidEntry(entry: HistoryEntry): EntryTexts {
  const state = paymentState(entry)
  // Whoever paid by cash or check knows that.
  const {word, color} = looks[state === 'byHand' ? 'paid' : state]
  return {
    title: purchaseOf(entry) || entry.description || 'Payment',
    detail: {text: dayOf(paidAt(entry))},
    amount: exactAmount(paymentAmount(entry)),
    note: {text: word, color, hasDot: true},
  }
}
