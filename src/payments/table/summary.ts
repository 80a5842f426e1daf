import dayjs from 'dayjs'
import type {HistoryEntry} from '#/core/paymentRecords'
import {paidAt, paymentAmount} from '#/money/purchases'
import {isPaid, paymentState} from '#/money/states'
import {type BillingData, sumDue, sumOverdue} from './billingRows'
import {forecastThisMonth} from './forecast'

/** Whether the money has been received. A payment may have failed or still be pending. */
const isReceived = (entry: HistoryEntry) => ['paid', 'paidManually'].includes(paymentState(entry))

type Records = Pick<BillingData, 'subscriptions' | 'unpaidInvoices' | 'payments'>

/** The totals above the table. Amounts are in cents. */
export function summaryOf({subscriptions, unpaidInvoices, payments}: Records, now = Date.now()) {
  const thisMonth = dayjs(now).startOf('month').unix()
  const lastMonth = dayjs(now).subtract(1, 'month').startOf('month').unix()
  const receipts = payments.filter(isReceived)
  const received = (from: number, before = Number.POSITIVE_INFINITY) =>
    receipts
      .filter(entry => paidAt(entry) >= from && paidAt(entry) < before)
      .reduce((sum, entry) => sum + (paymentAmount(entry) || 0), 0)
  return {
    paidThisMonth: received(thisMonth),
    paidLastMonth: received(lastMonth, thisMonth),
    unpaid: sumDue(unpaidInvoices.filter(invoice => !isPaid(invoice))),
    overdue: sumOverdue(unpaidInvoices, now),
    ...forecastThisMonth(subscriptions, now),
  }
}

export type Summary = ReturnType<typeof summaryOf>
