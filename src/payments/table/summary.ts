import dayjs from 'dayjs'
import type {HistoryEntry} from '#/core/paymentRecords'
import {paidAt} from '#/money/purchases'
import {type BillingData, overdueIn} from './billingRows'
import {forecast} from './forecast'

/** When money came in, and how much. A payment that failed brought none. */
function receiptOf(entry: HistoryEntry) {
  if (entry.type) return {time: paidAt(entry), amount: entry.total || 0}
  const isSettled = (entry.status ?? 'succeeded') === 'succeeded'
  return {time: entry.created, amount: isSettled ? entry.amount || 0 : 0}
}

type Records = Pick<BillingData, 'subscriptions' | 'unpaidInvoices' | 'payments'>

/** The sums above the table, in cents. */
export function summaryOf({subscriptions, unpaidInvoices, payments}: Records, now = Date.now()) {
  const thisMonth = dayjs(now).startOf('month').unix()
  const lastMonth = dayjs(now).subtract(1, 'month').startOf('month').unix()
  const receipts = payments.map(receiptOf)
  const received = (from: number, before = Number.POSITIVE_INFINITY) =>
    receipts.reduce((sum, {time, amount}) => (time >= from && time < before ? sum + amount : sum), 0)
  return {
    paidThisMonth: received(thisMonth),
    paidLastMonth: received(lastMonth, thisMonth),
    unpaid: unpaidInvoices.reduce((sum, {paid, amount_due}) => (paid ? sum : sum + (amount_due || 0)), 0),
    overdue: overdueIn(unpaidInvoices, now),
    ...forecast(subscriptions, now),
  }
}

export type Summary = ReturnType<typeof summaryOf>
