import {pluralize} from './text'

/** Returns the age in whole months, or null if `birthDate` (YYYY-MM-DD) is missing, unreadable or in the future. */
function monthsOld(birthDate: string | null | undefined, today: Date) {
  const [year, month, day] = (birthDate ?? '').split('-').map(text => Number.parseInt(text, 10))
  if (!year || !month || !day) return null
  const months = (today.getFullYear() - year) * 12 + today.getMonth() + 1 - month - (today.getDate() < day ? 1 : 0)
  return months < 0 ? null : months
}

/** "4 years 11 months", "5 years", "3 months". */
export function longAge(birthDate: string | null | undefined, today = new Date()) {
  const months = monthsOld(birthDate, today)
  if (months === null) return 'N/A'
  const [years, rest] = [Math.floor(months / 12), months % 12]
  return [years > 0 && pluralize(years, 'year'), (rest > 0 || years === 0) && pluralize(rest, 'month')]
    .filter(Boolean)
    .join(' ')
}

/** For small cards: "4yr 11mo", "5yr", "3mo". */
export const shortAge = (birthDate: string | null | undefined, today = new Date()) =>
  longAge(birthDate, today)
    .replace(/ years?/, 'yr')
    .replace(/ months?/, 'mo')
