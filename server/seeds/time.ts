import {spell} from '../database/keys.ts'

const started = Date.now()
const hour = 3_600_000

export const hoursAgo = (hours: number) => new Date(started - hours * hour)
export const daysAgo = (days: number) => hoursAgo(days * 24)
export const iso = (time: Date) => time.toISOString()
/** "YYYY-MM-DD" */
export const dayAhead = (days: number) => iso(daysAgo(-days)).slice(0, 10)

let made = 0

/** A push id as the database would have given at that moment: what is written later sorts behind it. */
export const keyAt = (time: Date) => spell(time.getTime(), 8) + spell(made++, 12)
