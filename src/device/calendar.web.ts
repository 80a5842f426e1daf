import type {CalendarEntry} from './calendar'

/** Browsers can't access the calendar, so this downloads an .ics file, which all calendar programs can open. */
export async function addToCalendar({title, start, end, allDay = false, location, notes}: CalendarEntry) {
  const {default: ICAL} = await import('ical.js')
  const toICalTime = (time: Date) => {
    const icalTime = ICAL.Time.fromJSDate(time, !allDay)
    icalTime.isDate = allDay
    return icalTime
  }

  const entry = new ICAL.Component('vevent')
  entry.addPropertyWithValue('uid', crypto.randomUUID())
  entry.addPropertyWithValue('dtstamp', ICAL.Time.fromJSDate(new Date(), true))
  entry.addPropertyWithValue('dtstart', toICalTime(start))
  // Calendars refuse an end that equals the start. Without an end, an all-day entry lasts one day, and others have no
  // duration.
  if (end > start) entry.addPropertyWithValue('dtend', toICalTime(end))
  entry.addPropertyWithValue('summary', title)
  if (location) entry.addPropertyWithValue('location', location)
  if (notes) entry.addPropertyWithValue('description', notes)

  const calendar = new ICAL.Component('vcalendar')
  calendar.addPropertyWithValue('version', '2.0')
  calendar.addPropertyWithValue('prodid', '-//Vantilo//EN')
  calendar.addSubcomponent(entry)

  const link = document.createElement('a')
  link.href = URL.createObjectURL(new Blob([calendar.toString()], {type: 'text/calendar'}))
  link.download = `${title.replace(/[^\p{L}\p{N} -]/gu, '') || 'Event'}.ics`
  link.click()
  URL.revokeObjectURL(link.href)
}
