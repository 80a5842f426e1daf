import dayjs from 'dayjs'
import type {Interval, Subscription} from '#/core/paymentRecords'

// In cents.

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

const ended = ['canceled', 'incomplete_expired', 'unpaid']

/** What subscriptions bring until the end of this month, each as often as it is charged. */
export function forecast(subscriptions: Subscription[], now = Date.now()) {
  const running = subscriptions.filter(({status}) => !ended.includes(status ?? ''))
  const month = {start: dayjs(now).startOf('month').unix(), end: dayjs(now).endOf('month').unix()}
  let expected = 0
  let charges = 0
  for (const subscription of running) {
    const price = subscription.items?.data?.[0]?.price
    const amount = (price?.unit_amount ?? 0) * (subscription.items?.data?.[0]?.quantity ?? 1)
    const times = chargesIn(month, subscription)
    expected += amount * times
    if (amount > 0 || isLast(month, subscription)) charges += times
  }
  return {expected, charges, running: running.length, monthly: monthlyTotal(running)}
}

type Month = {start: number; end: number}

/** It ends with a period that ends this month. */
const isLast = ({end}: Month, {cancel_at_period_end, current_period_end}: Subscription) =>
  Boolean(cancel_at_period_end && current_period_end && current_period_end <= end)

function chargesIn(month: Month, subscription: Subscription) {
  const {status, trial_end, current_period_end, cancel_at} = subscription
  const {interval, interval_count} = subscription.items?.data?.[0]?.price?.recurring ?? {}
  const next = (status === 'trialing' && trial_end) || current_period_end
  // Its last period ends with it, and no bill follows.
  const isOver = cancel_at && next && cancel_at <= next
  if (!interval || !next || next > month.end || isOver) return 0
  if (isLast(month, subscription)) return next >= month.start ? 1 : 0
  return chargesUntil(Math.min(month.end, cancel_at || month.end), {from: next, interval, count: interval_count || 1})
}

const chargesUntil = (until: number, {from, interval, count}: {from: number; interval: Interval; count: number}) =>
  interval in perYear ? Math.floor(dayjs.unix(until).diff(dayjs.unix(from), interval) / count) + 1 : 0
