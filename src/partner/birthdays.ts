import dayjs from 'dayjs'
import {range} from '#/core/lists'
import type {Child} from '#/core/partnerRecords'

export type Birthday = {
  child: Child
  /** The day of the month on which the child was born. */
  day: number
  /** For example "turns 6 on Wednesday, Mar 4." */
  text: string
  isToday: boolean
}

type BirthdayMonth = {title: string; birthdays: Birthday[]}

const nearDays = new Map([
  [-1, 'yesterday.'],
  [0, 'today! 🎉'],
  [1, 'tomorrow. 🎈'],
])

function birthdayOf(child: Child, year: number, now: Date): Birthday {
  const [birthYear = 0, month = 1, day = 1] = (child.birth_date ?? '').split('-').map(Number)
  const firstOfMonth = dayjs(new Date(year, month - 1, 1))
  // Children who were born on February 29 have their birthday on February 28 in other years.
  const date = firstOfMonth.date(Math.min(day, firstOfMonth.daysInMonth()))
  const daysUntil = date.diff(dayjs(now).startOf('day'), 'day')
  const when = nearDays.get(daysUntil) ?? `on ${date.format('dddd, MMM D')}.`
  return {
    child,
    day,
    text: `${daysUntil < 0 ? 'turned' : 'turns'} ${year - birthYear} ${when}`,
    isToday: daysUntil === 0,
  }
}

/** The birthdays of the current month, including past ones, and of the eleven months after it. */
export function birthdaysByMonth(children: Child[], now = new Date()): BirthdayMonth[] {
  return range(12).flatMap(offset => {
    const firstOfMonth = new Date(now.getFullYear(), now.getMonth() + offset, 1)
    const year = firstOfMonth.getFullYear()
    const birthdays = children
      .filter(({birth_date}) => Number(birth_date?.split('-')[1]) === firstOfMonth.getMonth() + 1)
      .map(child => birthdayOf(child, year, now))
      .sort((a, b) => a.day - b.day)
    if (birthdays.length === 0) return []
    const name = firstOfMonth.toLocaleDateString(undefined, {month: 'long'})
    return [{title: year > now.getFullYear() ? `${name} (Next Year)` : name, birthdays}]
  })
}
