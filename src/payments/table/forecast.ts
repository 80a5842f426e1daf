import dayjs from 'dayjs'
import type {Interval, Subscription} from '#/core/paymentRecords'
import {subscriptionState} from '#/money/states'

// Amounts are in cents.

const perYear: Record<Interval, number> = {day: 365, week: 52, month: 12, year: 1}

/** What subscriptions bring in an average month. */
export function monthlyTotal(subscriptions: Subscription[]) {
  const items = subscriptions.flatMap(({items}) => items?.data ?? [])
  const yearly = items.reduce((sum, {price, quantity}) => {
    if (!price?.recurring) return sum
    const {interval, interval_count} = price.recurring
    const periods = interval in perYear ? perYear[interval] / (interval_count || 1) : 1
    return sum + (price.unit_amount ?? 0) * (quantity ?? 1) * periods
  }, 0)
  return yearly / 12
}

/** Expected invoices of subscriptions until the end of this month. Each subscription may bill several times. */
export function forecast(subscriptions: Subscription[], now = Date.now()) {
  const running = subscriptions.filter(each => !['canceled', 'unpaid'].includes(subscriptionState(each, now)))
  const monthEnd = dayjs(now).endOf('month').unix()
  let expected = 0
  let charges = 0
  for (const subscription of running) {
    const price = subscription.items?.data?.[0]?.price
    const amount = (price?.unit_amount ?? 0) * (subscription.items?.data?.[0]?.quantity ?? 1)
    const times = chargesIn(monthEnd, subscription)
    expected += amount * times
    if (amount > 0) charges += times
  }
  return {expected, charges, running: running.length, monthly: monthlyTotal(running)}
}

function chargesIn(monthEnd: number, subscription: Subscription) {
  const {status, trial_end, current_period_end, cancel_at_period_end, cancel_at} = subscription
  const {interval, interval_count} = subscription.items?.data?.[0]?.price?.recurring ?? {}
  const next = (status === 'trialing' && trial_end) || current_period_end
  // No invoice follows the last period.
  const isOver = cancel_at_period_end || (cancel_at && next && cancel_at <= next)
  if (!interval || !next || next > monthEnd || isOver) return 0
  return chargesUntil(Math.min(monthEnd, cancel_at || monthEnd), {from: next, interval, count: interval_count || 1})
}

const chargesUntil = (until: number, {from, interval, count}: {from: number; interval: Interval; count: number}) =>
  interval in perYear ? Math.floor(dayjs.unix(until).diff(dayjs.unix(from), interval) / count) + 1 : 0
