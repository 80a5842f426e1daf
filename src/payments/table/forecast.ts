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

/**
 * Expected invoices of subscriptions until the end of this month. Each subscription may bill several times. Only its
 * first item counts here, unlike in `monthlyTotal`.
 */
export function forecastThisMonth(subscriptions: Subscription[], now = Date.now()) {
  const ongoing = subscriptions.filter(
    subscription => !['canceled', 'unpaid'].includes(subscriptionState(subscription, now)),
  )
  const monthEnd = dayjs(now).endOf('month').unix()
  let expected = 0
  let invoiceCount = 0
  for (const subscription of ongoing) {
    const price = subscription.items?.data?.[0]?.price
    const amount = (price?.unit_amount ?? 0) * (subscription.items?.data?.[0]?.quantity ?? 1)
    const times = chargesThisMonth(monthEnd, subscription)
    expected += amount * times
    if (amount > 0) invoiceCount += times
  }
  return {expected, invoiceCount, subscriptionCount: ongoing.length, monthly: monthlyTotal(ongoing)}
}

function chargesThisMonth(monthEnd: number, subscription: Subscription) {
  const {status, trial_end, current_period_end, cancel_at_period_end, cancel_at} = subscription
  const {interval, interval_count} = subscription.items?.data?.[0]?.price?.recurring ?? {}
  const nextCharge = (status === 'trialing' && trial_end) || current_period_end
  // No invoice follows the last period.
  const isOver = cancel_at_period_end || (cancel_at && nextCharge && cancel_at <= nextCharge)
  if (!interval || !nextCharge || nextCharge > monthEnd || isOver) return 0
  // Nothing is billed at the time of `cancel_at` itself.
  return countCharges(cancel_at ? Math.min(monthEnd, cancel_at - 1) : monthEnd, {
    from: nextCharge,
    interval,
    count: interval_count || 1,
  })
}

const countCharges = (until: number, {from, interval, count}: {from: number; interval: Interval; count: number}) =>
  interval in perYear ? Math.floor(dayjs.unix(until).diff(dayjs.unix(from), interval) / count) + 1 : 0
