import type {Dayjs} from 'dayjs'

/** Adds the colon to a time while it is typed, since the number pad has no key for it. */
export const insertColon = (input: string) =>
  input
    .replace(/\D/g, '')
    .slice(0, 4)
    .replace(/(?<=\d)(?=\d\d$)/, ':')

/**
 * Sets a typed time on the date of `day`. Returns null if the text isn't a time.
 * - 8:00 means a.m. if `day` is before noon, otherwise p.m.
 * - 08:00 and 14:30 are unambiguous.
 */
export function parseTime(text: string, day: Dayjs) {
  const [hour = 24, minute = 60] = text.split(':').map(Number)
  if (hour > 23 || minute > 59) return null
  const isUnambiguous = text.startsWith('0') || hour > 12
  return day.hour(isUnambiguous ? hour : (hour % 12) + (day.hour() < 12 ? 0 : 12)).minute(minute)
}
