const weekdays = ['Sunday', 'Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday'] as const
type Weekday = (typeof weekdays)[number]
/** An event of the demo. Its date is relative to today, so that it is today or later. */
export type Happening = {
  on: Weekday
  /** How many weeks after the next such weekday. */
  inWeeks?: number
  from?: string
  to?: string
  title: string
  place: string
  details: string
}

const schoolHappenings: Happening[] = [
  {
    on: 'Thursday',
    from: '15:15',
    to: '16:30',
    title: 'Robotics Club',
    place: 'Oak room',
    details: 'Bring ideas, we have the motors.',
  },
  {
    on: 'Wednesday',
    from: '09:00',
    to: '12:00',
    title: 'Picture day',
    place: 'Hall',
    details: 'Combs are at the front desk.',
  },
  {
    on: 'Tuesday',
    from: '18:30',
    to: '20:00',
    title: 'Parents’ evening',
    place: 'Classrooms',
    details: 'Ten minutes with each teacher. There is soup in between.',
  },
  {
    on: 'Saturday',
    from: '10:00',
    to: '14:00',
    title: 'Harvest Fair',
    place: 'Front lawn',
    details: 'Apple press, pumpkin bowling and the teachers’ soup contest.',
  },
  {on: 'Friday', inWeeks: 1, title: 'Teachers learn, children sleep in', place: '', details: 'No school today.'},
  {
    on: 'Monday',
    inWeeks: 2,
    from: '08:45',
    to: '15:00',
    title: 'Willow class at the lake',
    place: 'Heron Lake',
    details: 'Boots, lunch and a dry pair of socks.',
  },
  {
    on: 'Friday',
    inWeeks: 3,
    from: '17:00',
    to: '18:30',
    title: 'Lantern Walk',
    place: 'From the gate to the mill',
    details: 'The choir sings at the bridge.',
  },
  {
    on: 'Wednesday',
    inWeeks: 5,
    from: '16:00',
    to: '19:00',
    title: 'Science Night',
    place: 'Hall',
    details: 'Something will fizz.',
  },
]

/** The date of an event as "2027-03-09", or the date some days after it. */
function dayOf({on, inWeeks = 0}: Happening, daysAfter = 0) {
  const date = new Date()
  const daysUntil = (weekdays.indexOf(on) - date.getDay() + 7) % 7
  date.setDate(date.getDate() + daysUntil + inWeeks * 7 + daysAfter)
  return [date.getFullYear(), date.getMonth() + 1, date.getDate()].map(part => String(part).padStart(2, '0')).join('-')
}

/** A school's upcoming events with their dates. Without a time, an event takes the whole day. */
const upcoming = (school: string, happenings: Happening[]) =>
  happenings.map((happening, n) => ({
    ...happening,
    id: `${school}-${n}`,
    day: dayOf(happening),
    dayAfter: dayOf(happening, 1),
  }))

export const happenings = () => upcoming('maple-hollow', schoolHappenings)

function iCalEvent({id, day, dayAfter, from, to, title, place, details}: ReturnType<typeof upcoming>[number]) {
  const withoutSeparators = (text: string) => text.replace(/[-:]/g, '')
  const iCalTime = (time: string) => `:${withoutSeparators(day)}T${withoutSeparators(time)}00`
  return [
    'BEGIN:VEVENT',
    `UID:${id}`,
    `DTSTART${from ? iCalTime(from) : `;VALUE=DATE:${withoutSeparators(day)}`}`,
    `DTEND${to ? iCalTime(to) : `;VALUE=DATE:${withoutSeparators(dayAfter)}`}`,
    `SUMMARY:${escaped(title)}`,
    `LOCATION:${escaped(place)}`,
    `DESCRIPTION:${escaped(details)}`,
    'END:VEVENT',
  ]
}

const escaped = (text: string) => text.replace(/[\\;,]/g, sign => `\\${sign}`)

/**
 * A calendar feed as a data URL, so that it works offline. All its events are upcoming when the demo data is created.
 */
export function feedOf(school: string, happenings: Happening[]) {
  const lines = [
    'BEGIN:VCALENDAR',
    'VERSION:2.0',
    `PRODID:-//${school}//EN`,
    ...upcoming(school, happenings).flatMap(iCalEvent),
    'END:VCALENDAR',
  ]
  return `data:text/calendar;charset=utf-8,${encodeURIComponent(lines.join('\r\n'))}`
}

export const calendarURL = feedOf('maple-hollow', schoolHappenings)
