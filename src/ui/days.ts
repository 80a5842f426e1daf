import dayjs, {type Dayjs} from 'dayjs'

/** Days that can be chosen; either end may be missing. */
export type DateRange = {startDate?: Date | null; endDate?: Date | null}

/** Both ends belong to the range, whatever time of day they name. */
export const isWithin = (day: Dayjs, {startDate, endDate}: DateRange = {}) =>
  !(startDate && day.isBefore(startDate, 'day')) && !(endDate && day.isAfter(endDate, 'day'))

/** The weeks that a month touches, from Sunday to Saturday. */
export function weeksOf(month: Dayjs) {
  const start = month.startOf('month').startOf('week')
  const weeks = Math.ceil(month.endOf('month').diff(start, 'day', true) / 7)
  return Array.from({length: weeks}, (_, week) => Array.from({length: 7}, (_, day) => start.add(week * 7 + day, 'day')))
}

/** Newest first: dates that lie far off are mostly birthdays. */
export function yearsOf({startDate, endDate}: DateRange = {}) {
  const thisYear = dayjs().year()
  const first = startDate?.getFullYear() ?? thisYear - 100
  const last = Math.max(first, endDate?.getFullYear() ?? thisYear + 10)
  return Array.from({length: last - first + 1}, (_, n) => last - n)
}

/** Puts in the slashes that a number pad lacks; one that is typed completes a single digit. */
export function slashed(typed: string) {
  const digits = typed.replace(/(?<!\d)(\d)\//g, '0$1/').replace(/\D/g, '')
  return [digits.slice(0, 2), digits.slice(2, 4), digits.slice(4, 8)].filter(Boolean).join('/')
}

/** The day that MM/DD/YYYY names, if there is one. */
export function typedDay(text: string) {
  const [, month, day, year] = /^(\d\d)\/(\d\d)\/(\d{4})$/.exec(text) ?? []
  const date = dayjs(`${year}-${month}-${day}T00:00`)
  return date.format('MM/DD/YYYY') === text ? date : null
}
