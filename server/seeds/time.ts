import {spell} from '../database/keys.ts'

const started = Date.now()
const hour = 3_600_000

export const hoursAgo = (hours: number) => new Date(started - hours * hour)
export const daysAgo = (days: number) => hoursAgo(days * 24)
export const iso = (time: Date) => time.toISOString()
/** "YYYY-MM-DD" */
export const dayAhead = (days: number) => iso(daysAgo(-days)).slice(0, 10)

const twoDigits = (number: number) => String(number).padStart(2, '0')
/** "YYYY-MM-DD" on this machine's calendar. */
export const localDay = (time: Date) =>
  `${time.getFullYear()}-${twoDigits(time.getMonth() + 1)}-${twoDigits(time.getDate())}`

let made = 0

/** A push id as the database would have given at that moment: what is written later sorts behind it. */
export const keyAt = (time: Date) => spell(time.getTime(), 8) + spell(made++, 12)
