import type {Interval} from '#/core/paymentRecords'
import {secondsPerDay} from '../seconds.ts'
import type {StoredSubscription} from './store.ts'

/**
 * Compares the date in UTC with the seller's or buyer's local date at the time `anchor`. Returns 1 if UTC already had
 * the next day, -1 if it still had the previous one, and otherwise 0.
 */
function daysAhead(anchor: number, localDay?: number) {
  const dateAfter = (days: number) => new Date((anchor + days * secondsPerDay) * 1000).getUTCDate()
  return [0, 1, -1].find(days => dateAfter(-days) === localDay) ?? 0
}

/** The same day and time in a later month. If that month is shorter, its last day. */
function monthsLater(time: number, months: number) {
  const date = new Date(time * 1000)
  const lastDay = new Date(Date.UTC(date.getUTCFullYear(), date.getUTCMonth() + months + 1, 0)).getUTCDate()
  const sameDay = Math.min(date.getUTCDate(), lastDay)
  return date.setUTCMonth(date.getUTCMonth() + months, sameDay) / 1000
}

const days: Partial<Record<Interval, number>> = {day: 1, week: 7}

type Anchor = Pick<StoredSubscription, 'billing_cycle_anchor' | 'anchor_day'>

/**
 * The same day and time in a later month, by the seller's or buyer's local date. In UTC, `time` may belong to another
 * month, whose length would move the result.
 */
export function localMonthsLater({billing_cycle_anchor: anchor, anchor_day}: Anchor, time: number, months: number) {
  const dateOffset = daysAhead(anchor, anchor_day) * secondsPerDay
  return monthsLater(time - dateOffset, months) + dateOffset
}

/**
 * The time at which the next period begins after `time`. All periods are counted from the first one, so that a short
 * month doesn't move the later ones.
 */
export function nextPeriodStart(plan: Anchor & Pick<StoredSubscription, 'items'>, time: number) {
  const {billing_cycle_anchor: anchor, items} = plan
  const {interval = 'month', interval_count = 1} = items[0]?.price.recurring ?? {}
  const length = days[interval]
  if (length) {
    const period = length * interval_count * secondsPerDay
    return anchor + (Math.floor((time - anchor) / period) + 1) * period
  }
  const months = interval_count * (interval === 'year' ? 12 : 1)
  const start = (n: number) => localMonthsLater(plan, anchor, n * months)
  // The search begins close to `time`. This first `n` is never too high, since no month has more than 31 days.
  let n = Math.max(1, Math.floor((time - anchor) / (months * 31 * secondsPerDay)))
  while (start(n) <= time) n++
  return start(n)
}
