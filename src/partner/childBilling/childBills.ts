import type {HistoryEntry, Invoice, Subscription} from '#/core/paymentRecords'
import {exactAmount} from '#/money/amounts'
import {nearDayOf} from '#/money/dates'
import type {EntryTexts} from '#/money/EntryRow'
import {looks} from '#/money/looks'
import {
  childIDOf,
  firstLineOf,
  intervalOf,
  otherPayer,
  paidAt,
  paymentAmount,
  priceOf,
  productText,
  purchaseOf,
} from '#/money/purchases'
import {isInLastPeriod, isLate, paymentState} from '#/money/states'
import {palette} from '#/ui/palette'

/** Those for this child, whoever paid them. */
export const ofChild = <Kind extends HistoryEntry | Invoice | Subscription>(records: Kind[] = [], childID: number) =>
  records.filter(record => childIDOf(record) === String(childID))

const never = Number.MAX_SAFE_INTEGER

/** What was due first comes first, and what has no day comes last. */
export const byDueDate = (invoices: Invoice[]) =>
  [...invoices].sort((a, b) => (a.due_date || never) - (b.due_date || never))

const sum = <Item>(items: Item[], centsOf: (item: Item) => number) =>
  items.reduce((total, item) => total + centsOf(item), 0)

// In cents

export const totalDue = (invoices: Invoice[]) => sum(invoices, ({amount_due}) => amount_due)

export const totalOfSubscriptions = (subscriptions: Subscription[]) => sum(subscriptions, priceOf)

/** A payment that failed brought nothing. */
export const totalPaid = (payments: HistoryEntry[]) =>
  sum(payments, entry => (paymentState(entry) === 'failed' ? 0 : paymentAmount(entry)))

// How one of them is listed

export function dueEntry(invoice: Invoice, now = Date.now()): EntryTexts {
  const isOverdue = isLate(invoice, {now})
  const due = invoice.due_date ? `Due ${nearDayOf(invoice.due_date, now)}` : 'Due now'
  return {
    title: firstLineOf(invoice) ?? 'Invoice Payment',
    detail: isOverdue ? {text: 'Overdue', color: palette.red} : {text: due},
    amount: exactAmount(invoice.amount_due),
    isLate: isOverdue,
  }
}

export function planEntry(subscription: Subscription, now = Date.now()): EntryTexts {
  const next = isInLastPeriod(subscription) ? 'Cancels' : 'Renews'
  const {interval, count} = intervalOf(subscription)
  return {
    title: productText(subscription),
    detail: {text: `${next} ${nearDayOf(subscription.current_period_end, now)}`},
    amount: `${exactAmount(priceOf(subscription))} / ${count === 1 ? interval : `${count} ${interval}s`}`,
  }
}

/** Adds whom it is billed to, where that isn't the customer who pays for the child now. */
export function withPayer(texts: EntryTexts, record: Invoice | Subscription, payerID?: string): EntryTexts {
  const other = otherPayer(record, payerID)
  return other ? {...texts, detail: {...texts.detail, text: `${texts.detail?.text}, billed to ${other}`}} : texts
}

export function paidEntry(entry: HistoryEntry, now = Date.now()): EntryTexts {
  const {word, color} = looks[paymentState(entry)]
  return {
    title: purchaseOf(entry) || entry.description || 'Payment',
    detail: {text: nearDayOf(paidAt(entry), now)},
    amount: exactAmount(paymentAmount(entry)),
    note: {text: word, color, hasDot: true},
  }
}
