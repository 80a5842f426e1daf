import dayjs, {type Dayjs} from 'dayjs'
import type {Interval, Price} from '#/core/paymentRecords'
import {intervalText} from '#/money/purchases'

/**
 * When a subscription begins and ends. Without a start, it begins immediately. Without an end, it continues until it is
 * canceled.
 */
export type DateRange = {start: Date | null; end: Date | null}

/**
 * Moves a start in the past to today. The screen may have stayed open overnight, or the billing run was interrupted.
 */
export const startFrom = (today: number, start: Date | null) => start && new Date(Math.max(start.getTime(), today))

/**
 * The number of invoices that a subscription makes, one every `count` intervals, including one on the last day. Null
 * without an end.
 */
export function calculateBillingCycles(
  start: Date | null | undefined,
  end: Date | null | undefined,
  interval: string,
  count = 1,
) {
  const intervals = end ? countIntervals(start, end, interval) : null
  return intervals && Math.ceil(intervals / count)
}

function countIntervals(start: Date | null | undefined, end: Date, interval: string) {
  const [from, to] = [dayjs(start ?? undefined), dayjs(end)]
  const days = Math.ceil(to.diff(from, 'day', true))
  const months = 12 * (to.year() - from.year()) + to.month() - from.month() + Number(to.date() >= from.date())
  switch (interval) {
    case 'day':
      return days + 1
    case 'week':
      return Math.floor(days / 7) + 1
    case 'month':
      return Math.max(1, months)
    case 'year':
      return Math.max(1, Math.ceil(months / 12))
    default:
      return null
  }
}

export function getDaySuffix(day: number) {
  if (day > 3 && day < 21) return 'th'
  return ['th', 'st', 'nd', 'rd'][day % 10] ?? 'th'
}

/** Calendar days from now to a later start. Clock changes don't affect them. */
export const daysUntil = (start: Date, now: Date) => dayjs(start).startOf('day').diff(dayjs(now).startOf('day'), 'day')

export const endsBeforeStart = ({start, end}: DateRange) =>
  end !== null && dayjs(end).isBefore(start ?? undefined, 'day')

/** How much later than the device's clock the server may create a subscription, in seconds. */
const maxDelay = 60
const day = 24 * 3600

/**
 * When to cancel the subscription, in Unix seconds: at the end of its last day. Exceptions:
 * - A short month moves a later billing day to its last day, as from the 31st to February 28. That invoice wasn't
 *   announced, so the subscription ends when the day begins.
 * - Invoices are made at the hour of the first one. Around midnight, a clock change or a slow request moves them to
 *   another day. The end moves as well: it always lies between the last invoice that was announced and the next one.
 */
export function cancellationTime({start, end}: DateRange, interval: Interval, now: Date) {
  if (!end) return
  const [first, last] = [dayjs(start ?? now), dayjs(end)]
  const isShortMonth =
    (interval === 'month' || interval === 'year') && last.date() === last.daysInMonth() && last.date() < first.date()
  const regularEnd = isShortMonth ? last.startOf('day') : last.endOf('day')
  const clockChange = last.endOf('day').utcOffset() - dayjs(now).utcOffset()
  const lastInvoice = dayjs(now).add(clockChange, 'minute').diff(dayjs(now).endOf('day'), 'second')
  const shift = Math.min(Math.max(0, lastInvoice + maxDelay), lastInvoice + day - maxDelay)
  return regularEnd.unix() + shift
}

/**
 * The day on which a subscription bills, if it bills in every interval. Follows a text like "monthly". For days and
 * years, both texts say the same, as in "yearly annually on March 5".
 */
const dayOfEachInterval = {
  day: () => 'daily',
  week: (start: Dayjs) => `every ${start.format('dddd')}`,
  month: (start: Dayjs) => `on the ${start.date()}${getDaySuffix(start.date())} of each month`,
  year: (start: Dayjs) => `annually on ${start.format('MMMM D')}`,
}

/**
 * The day on which a subscription bills, if it bills once in several intervals. Follows a text like "every 3 months".
 */
const dayOfSeveralIntervals = {
  day: () => '',
  week: (start: Dayjs) => `on ${start.format('dddd')}`,
  month: (start: Dayjs) => `on the ${start.date()}${getDaySuffix(start.date())}`,
  year: (start: Dayjs) => `on ${start.format('MMMM D')}`,
}

/** Describes when a subscription begins, how often it bills and when it ends. `cycles` is the number of invoices. */
export function scheduleOf({start, end}: DateRange, recurring: NonNullable<Price['recurring']>) {
  const {interval, interval_count: count = 1} = recurring
  const isEveryInterval = count === 1
  const longDay = (date: Date) => dayjs(date).format('MMMM D, YYYY')
  const cycles = calculateBillingCycles(start, end && dayjs(end).startOf('day').toDate(), interval, count)
  const begins = start ? `on ${longDay(start)}` : 'immediately after payment'
  const when = start
    ? (isEveryInterval ? dayOfEachInterval : dayOfSeveralIntervals)[interval](dayjs(start))
    : 'on the day of initial payment'
  const until = end ? `until ${longDay(end)}` : 'until cancelled'
  const unit = isEveryInterval ? interval : 'billing cycle'
  const total = cycles === null ? '' : ` (${cycles} ${unit}${cycles === 1 ? '' : 's'} total)`
  const schedule = [intervalText(recurring), when, until].filter(Boolean).join(' ')
  const sentence = `This subscription will begin ${begins} and will bill ${schedule}${total}.`
  return {sentence, cycles}
}
