import type {Dayjs} from 'dayjs'

/** Puts in the colon that a number pad lacks. */
export const withColon = (typed: string) =>
  typed
    .replace(/\D/g, '')
    .slice(0, 4)
    .replace(/(?<=\d)(?=\d\d$)/, ':')

/** That time on the given day, in the half of it that the day is in, unless the hour itself tells: 14:30, or 08:00. */
export function typedTime(text: string, day: Dayjs) {
  const [hour = 24, minute = 60] = text.split(':').map(Number)
  if (hour > 23 || minute > 59) return null
  const tellsHalf = text.startsWith('0') || hour > 12
  return day.hour(tellsHalf ? hour : (hour % 12) + (day.hour() < 12 ? 0 : 12)).minute(minute)
}
