const started = Date.now()
const hour = 3_600_000

export const hoursAgo = (hours: number) => new Date(started - hours * hour)
export const daysAgo = (days: number) => hoursAgo(days * 24)
export const iso = (time: Date) => time.toISOString()

const digits = '-0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZ_abcdefghijklmnopqrstuvwxyz'
let made = 0

/** A push id as the database would have given at that moment: what is written later sorts behind it. */
export function keyAt(time: Date) {
  const spell = (value: number, length: number) => {
    let key = ''
    for (let rest = value; key.length < length; rest = Math.floor(rest / 64)) key = digits.charAt(rest % 64) + key
    return key
  }
  return spell(time.getTime(), 8) + spell(made++, 12)
}
