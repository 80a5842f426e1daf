import dayjs, {type Dayjs} from 'dayjs'
import type {Interval, Price} from '#/core/paymentRecords'
import {rhythmText} from '#/money/purchases'

/** Without a start it begins at once, without an end it goes on until somebody cancels it. */
export type Span = {start: Date | null; end: Date | null}

/** What was to begin yesterday, on a page that stayed open overnight or in a run that was interrupted, begins today. */
export const startFrom = (today: number, start: Date | null) => start && new Date(Math.max(start.getTime(), today))

/** How many times a subscription bills, once in `count` intervals. The last day's invoice is still made. */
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

/** Calendar days between now and a later start; a change of the clocks makes none of them longer. */
export const daysUntil = (start: Date, now: Date) => dayjs(start).startOf('day').diff(dayjs(now).startOf('day'), 'day')

export const endsBeforeStart = ({start, end}: Span) => end !== null && dayjs(end).isBefore(start ?? undefined, 'day')

/** In seconds: how much later than on this device's clock the server may begin a subscription. */
const delay = 60
const day = 24 * 3600

/**
 * The moment from which no more invoices are made, in unix seconds: the end of the last day. Exceptions:
 * - A short month moves a later billing day to the last day, as from the 31st to February 28. That invoice isn't among
 *   those that were announced, so the subscription ends when the day begins.
 * - Invoices are made at the hour of the first one. Around midnight, a change of the clocks or a slow request moves them to
 *   another day, and the end moves as well: it lies between the last invoice that was announced and the next one.
 */
export function endingOf({start, end}: Span, interval: Interval, now: Date) {
  if (!end) return
  const [first, last] = [dayjs(start ?? now), dayjs(end)]
  const isMovedThere =
    (interval === 'month' || interval === 'year') && last.date() === last.daysInMonth() && last.date() < first.date()
  const ending = isMovedThere ? last.startOf('day') : last.endOf('day')
  const clockChange = last.endOf('day').utcOffset() - dayjs(now).utcOffset()
  const lastInvoice = dayjs(now).add(clockChange, 'minute').diff(dayjs(now).endOf('day'), 'second')
  const shift = Math.min(Math.max(0, lastInvoice + delay), lastInvoice + day - delay)
  return ending.unix() + shift
}

/** On which day a subscription bills, when it does so in each interval. */
const dayInEach = {
  day: () => 'daily',
  week: (start: Dayjs) => `every ${start.format('dddd')}`,
  month: (start: Dayjs) => `on the ${start.date()}${getDaySuffix(start.date())} of each month`,
  year: (start: Dayjs) => `annually on ${start.format('MMMM D')}`,
}

/** The same for several intervals at a time, as after "every 3 months". */
const dayInSeveral = {
  day: () => '',
  week: (start: Dayjs) => `on ${start.format('dddd')}`,
  month: (start: Dayjs) => `on the ${start.date()}${getDaySuffix(start.date())}`,
  year: (start: Dayjs) => `on ${start.format('MMMM D')}`,
}

/** When a subscription begins, how often it bills and when it ends, and how many bills that makes. */
export function scheduleOf({start, end}: Span, recurring: NonNullable<Price['recurring']>) {
  const {interval, interval_count: count = 1} = recurring
  const isEach = count === 1
  const longDay = (date: Date) => dayjs(date).format('MMMM D, YYYY')
  const cycles = calculateBillingCycles(start, end && dayjs(end).startOf('day').toDate(), interval, count)
  const begins = start ? `on ${longDay(start)}` : 'immediately after payment'
  const when = start ? (isEach ? dayInEach : dayInSeveral)[interval](dayjs(start)) : 'on the day of initial payment'
  const until = end ? `until ${longDay(end)}` : 'until cancelled'
  const unit = isEach ? interval : 'billing cycle'
  const total = cycles === null ? '' : ` (${cycles} ${unit}${cycles === 1 ? '' : 's'} total)`
  const schedule = [rhythmText(recurring), when, until].filter(Boolean).join(' ')
  const sentence = `This subscription will begin ${begins} and will bill ${schedule}${total}.`
  return {sentence, cycles}
}
