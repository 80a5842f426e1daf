import type {HistoryEntry, Invoice, Subscription} from '#/core/paymentRecords'
import {capitalize} from '#/core/text'
import {exactAmount} from '#/money/amounts'
import {dayOf, shortDayOf} from '#/money/dates'
import {firstLineOf, priceOf, productText, purchaseOf, rhythmOf} from '#/money/purchases'
import {chargeState, isDayOverdue} from '#/money/states'
import {palette} from '#/ui/palette'
import {isEnding} from '../subscription/standing'

/** What a row tells the person who pays. */
export type PayerRow = {
  title: string
  amount: string
  /** Below the amount. */
  note: string
  /** Of a dot before the note. */
  color?: string
  /** Below the title. */
  date?: string
  isLate?: boolean
}

const times = ['due_date', 'next_payment_attempt', 'created'] as const

/** Bills with a due date come first, then what is charged by itself, then the others: the earliest first in each. */
export function byDueDate(one: Invoice, other: Invoice) {
  const time = times.find(name => one[name] || other[name])
  return time ? (one[time] || Number.POSITIVE_INFINITY) - (other[time] || Number.POSITIVE_INFINITY) : 0
}

export function dueRow(invoice: Invoice, now?: number): PayerRow {
  const {amount_due, due_date, next_payment_attempt} = invoice
  const nextTry = next_payment_attempt ? ` on ${shortDayOf(next_payment_attempt)}` : ''
  return {
    title: firstLineOf(invoice) ?? 'Invoice Payment',
    amount: exactAmount(amount_due),
    note: due_date ? `Due ${shortDayOf(due_date)}` : `Auto-payment${nextTry}`,
    isLate: isDayOverdue(invoice, now),
  }
}

export const planRow = (subscription: Subscription): PayerRow => ({
  title: productText(subscription),
  amount: `${exactAmount(priceOf(subscription))} / ${capitalize(rhythmOf(subscription))}`,
  note: `${isEnding(subscription) ? 'Cancels' : 'Renews'} ${shortDayOf(subscription.current_period_end)}`,
})

export function paidRow(entry: HistoryEntry): PayerRow {
  const {word, color} = entry.type ? {word: 'Paid', color: palette.green} : chargeState(entry)
  return {
    title: purchaseOf(entry) || entry.description || 'Payment',
    amount: exactAmount(entry.type ? entry.total : entry.amount),
    note: word,
    color,
    date: dayOf(entry.created),
  }
}
