import {encode} from '../database/keys.ts'

const startTime = Date.now()
const hour = 3_600_000

export const hoursAgo = (hours: number) => new Date(startTime - hours * hour)
export const daysAgo = (days: number) => hoursAgo(days * 24)

/** That time of day, such as "08:15", some days ago. */
export function dayAt(clock: string, daysAgo = 0) {
  const time = new Date(startTime)
  const [hour = 0, minute = 0] = clock.split(':').map(Number)
  time.setDate(time.getDate() - daysAgo)
  time.setHours(hour, minute, 0, 0)
  return time
}

/**
 * That time on the most recent school day, or some school days earlier. It is never in the future: if that time of day
 * hasn't come yet, today doesn't count. The demo uses this for messages, so that nobody seems to write at night.
 */
export function onSchoolDay(clock: string, schoolDaysEarlier = 0) {
  const isPastSchoolTime = (time: Date) => time.getTime() <= startTime && time.getDay() % 6 !== 0
  let remaining = schoolDaysEarlier
  for (let days = 0; ; days++) {
    const time = dayAt(clock, days)
    if (isPastSchoolTime(time) && remaining-- === 0) return time
  }
}

export const minutesBefore = (time: Date, minutes: number) => new Date(time.getTime() - minutes * 60_000)

export const iso = (time: Date) => time.toISOString()

const twoDigits = (number: number) => String(number).padStart(2, '0')

/** "YYYY-MM-DD" in the time zone of this machine. */
export const localDay = (time: Date) =>
  `${time.getFullYear()}-${twoDigits(time.getMonth() + 1)}-${twoDigits(time.getDate())}`

/** The date this number of days after today, in the time zone of this machine. Negative numbers are in the past. */
export const dayAhead = (days: number) => localDay(daysAgo(-days))

let keyCount = 0

/** A push id for that time, so that seeded entries are sorted before later ones. */
export const keyAt = (time: Date) => encode(time.getTime(), 8) + encode(keyCount++, 12)
