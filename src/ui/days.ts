import dayjs, {type Dayjs} from 'dayjs'

/** The dates that can be selected. Either end may be missing. */
export type DateRange = {startDate?: Date | null; endDate?: Date | null}

/** Whether a day is in the range. Both ends are included, whatever their time of day. */
export const isWithin = (day: Dayjs, {startDate, endDate}: DateRange = {}) =>
  !(startDate && day.isBefore(startDate, 'day')) && !(endDate && day.isAfter(endDate, 'day'))

/** The weeks of a month, from Sunday to Saturday. Includes days of the neighbouring months. */
export function weeksOf(month: Dayjs) {
  const start = month.startOf('month').startOf('week')
  const weeks = Math.ceil(month.endOf('month').diff(start, 'day', true) / 7)
  return Array.from({length: weeks}, (_, week) => Array.from({length: 7}, (_, day) => start.add(week * 7 + day, 'day')))
}

/** The years that can be selected, in descending order. Otherwise a hundred years would come before the current one. */
export function yearsOf({startDate, endDate}: DateRange = {}) {
  const thisYear = dayjs().year()
  const first = startDate?.getFullYear() ?? thisYear - 100
  const last = Math.max(first, endDate?.getFullYear() ?? thisYear + 10)
  return Array.from({length: last - first + 1}, (_, n) => last - n)
}

/**
 * Inserts the slashes of MM/DD/YYYY, which number pads lack. A typed slash completes a single digit: "3/4" becomes
 * "03/4".
 */
export function insertSlashes(input: string) {
  const digits = input.replace(/(?<!\d)(\d)\//g, '0$1/').replace(/\D/g, '')
  return [digits.slice(0, 2), digits.slice(2, 4), digits.slice(4, 8)].filter(Boolean).join('/')
}

/** Parses MM/DD/YYYY. Null if there is no such date. */
export function parseDay(text: string) {
  const [, month, day, year] = /^(\d\d)\/(\d\d)\/(\d{4})$/.exec(text) ?? []
  const date = dayjs(`${year}-${month}-${day}T00:00`)
  return date.format('MM/DD/YYYY') === text ? date : null
}
