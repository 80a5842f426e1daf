import type {Dayjs} from 'dayjs'

/** Inserts the colon, which number pads lack. */
export const insertColon = (input: string) =>
  input
    .replace(/\D/g, '')
    .slice(0, 4)
    .replace(/(?<=\d)(?=\d\d$)/, ':')

/** Parses a typed time on that day. 8:00 is in the same half of the day as `day`; 08:00 and 14:30 are unambiguous. */
export function parseTime(text: string, day: Dayjs) {
  const [hour = 24, minute = 60] = text.split(':').map(Number)
  if (hour > 23 || minute > 59) return null
  const isUnambiguous = text.startsWith('0') || hour > 12
  return day.hour(isUnambiguous ? hour : (hour % 12) + (day.hour() < 12 ? 0 : 12)).minute(minute)
}
