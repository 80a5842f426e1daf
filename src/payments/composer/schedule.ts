import dayjs, {type Dayjs} from 'dayjs'
import type {Interval, Price} from '#/core/paymentRecords'
import {frequencyText} from '#/money/purchases'

/**
 * When a subscription begins and ends. Without a start, it begins immediately. Without an end, it continues until it is
 * canceled.
 */
export type DateRange = {start: Date | null; end: Date | null}

/**
 * The chosen start, or today if the start was on an earlier day. The screen may have stayed open overnight, or an admin
 * may finish an interrupted billing run on a later day.
 */
export const startNotBefore = (today: number, start: Date | null) => start && new Date(Math.max(start.getTime(), today))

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

/** The server may create a subscription this many seconds earlier or later than the device's clock says. */
const tolerance = 60
const secondsPerDay = 24 * 3600

/**
 * When to cancel the subscription, in Unix seconds: at the end of its last day, after the invoice of that day.
 * Exceptions:
 * - A subscription that bills on the 31st bills on the last day of shorter months, such as February 28.
 *   `calculateBillingCycles` doesn't count such an invoice if it is the last one. To prevent it, the subscription is
 *   canceled when that day begins.
 * - All invoices are created at the same time of day in UTC. If that is around midnight in the device's time zone,
 *   daylight saving time or a slow request can move the last invoice to the day before or after. The cancellation is
 *   moved, too, so that it always comes after the last invoice that was counted, and before the next one.
 */
export function cancellationTime({start, end}: DateRange, interval: Interval, now: Date) {
  if (!end) return
  const [first, last] = [dayjs(start ?? now), dayjs(end)]
  const isShortMonth =
    (interval === 'month' || interval === 'year') && last.date() === last.daysInMonth() && last.date() < first.date()
  const regularEnd = isShortMonth ? last.startOf('day') : last.endOf('day')
  const clockChange = last.endOf('day').utcOffset() - dayjs(now).utcOffset()
  // From the end of the last day to the last invoice. Negative if the invoice is created on that day.
  const secondsToInvoice = dayjs(now).add(clockChange, 'minute').diff(dayjs(now).endOf('day'), 'second')
  const shift = Math.min(Math.max(0, secondsToInvoice + tolerance), secondsToInvoice + secondsPerDay - tolerance)
  return regularEnd.unix() + shift
}

/**
 * The billing day of a subscription that bills every day, week, month or year. This text follows another one, such as
 * "monthly", and partly repeats it: "yearly annually on March 5".
 */
const dayOfEachInterval = {
  day: () => 'daily',
  week: (start: Dayjs) => `every ${start.format('dddd')}`,
  month: (start: Dayjs) => `on the ${start.date()}${getDaySuffix(start.date())} of each month`,
  year: (start: Dayjs) => `annually on ${start.format('MMMM D')}`,
}

/**
 * The billing day of a subscription that bills every few days, weeks, months or years. This text follows one like
 * "every 3 months".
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
  const schedule = [frequencyText(recurring), when, until].filter(Boolean).join(' ')
  const sentence = `This subscription will begin ${begins} and will bill ${schedule}${total}.`
  return {sentence, cycles}
}
