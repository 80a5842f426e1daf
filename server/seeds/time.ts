import {spell} from '../database/keys.ts'

const started = Date.now()
const hour = 3_600_000

export const hoursAgo = (hours: number) => new Date(started - hours * hour)
export const daysAgo = (days: number) => hoursAgo(days * 24)

/** That time of day, such as "08:15", some days ago. */
export function dayAt(clock: string, daysAgo = 0) {
  const time = new Date(started)
  const [hour = 0, minute = 0] = clock.split(':').map(Number)
  time.setDate(time.getDate() - daysAgo)
  time.setHours(hour, minute, 0, 0)
  return time
}

/**
 * The most recent school day on which it was already that time, or some school days earlier: no one in the demo writes
 * at night.
 */
export function onSchoolDay(clock: string, schoolDaysEarlier = 0) {
  const isSchoolDay = (time: Date) => time.getTime() <= started && time.getDay() % 6 !== 0
  let left = schoolDaysEarlier
  for (let days = 0; ; days++) {
    const time = dayAt(clock, days)
    if (isSchoolDay(time) && left-- === 0) return time
  }
}

export const minutesBefore = (time: Date, minutes: number) => new Date(time.getTime() - minutes * 60_000)

export const iso = (time: Date) => time.toISOString()
/** "YYYY-MM-DD" */
export const dayAhead = (days: number) => iso(daysAgo(-days)).slice(0, 10)

const twoDigits = (number: number) => String(number).padStart(2, '0')
/** "YYYY-MM-DD" in the time zone of this machine. */
export const localDay = (time: Date) =>
  `${time.getFullYear()}-${twoDigits(time.getMonth() + 1)}-${twoDigits(time.getDate())}`

let made = 0

/** A push id for that time, so that seeded entries are sorted before later ones. */
export const keyAt = (time: Date) => spell(time.getTime(), 8) + spell(made++, 12)
