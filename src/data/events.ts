import dayjs from 'dayjs'
import timezone from 'dayjs/plugin/timezone'
import utc from 'dayjs/plugin/utc'
import {addHoursInPlace, toISOFormat} from '#/core/dates'
import {google, googleIDSegment} from '#/core/google'
import {fetchGoogleSheetData} from '#/core/googleSheets'
import {asyncMap} from '#/core/lists'
import {build} from '#build/build'

dayjs.extend(utc)
dayjs.extend(timezone)

/**
 * Start or end of an event: a `Date` or an ISO text. All-day events have only dates, such as "2027-03-10". Their end is
 * exclusive: the day after the last one. Spreadsheets may also contain text that isn't a date.
 */
type EventTime = string | Date

export type CalendarEvent = {
  key: string
  event?: string
  /** The same as `startTime`. */
  day: EventTime
  startTime: EventTime
  endTime?: EventTime
  details?: string
  location: string
  htmlLink?: string | null
  googleMeetLink?: string | null
}

/** Where an events screen gets its events from. The first source that is given is used, in this order. */
export type EventSources = {
  googleCalendarIDs?: string[] | null
  googleCalendarID?: string | null
  iCalURL?: string | null
  googleSheetID?: string | null
  /** Only for Google calendars. May be a text that an admin has entered, such as "+1" or "-12.5". */
  hoursOffset?: number | string
  /** Only for Google calendars: the maximum for each of them. */
  numberOfEventsToLoad?: number | string
}

// Events without a readable date come first.
const byStart = (a: CalendarEvent, b: CalendarEvent) =>
  (dayjs(a.startTime).valueOf() || 0) - (dayjs(b.startTime).valueOf() || 0)

export async function fetchEvents(sources: EventSources) {
  const {googleCalendarIDs, googleCalendarID, iCalURL, googleSheetID, hoursOffset, numberOfEventsToLoad} = sources
  const calendarIDs = googleCalendarIDs ?? (googleCalendarID ? [googleCalendarID] : null)
  if (calendarIDs) return fetchEventsFromGoogleCalendars(calendarIDs, hoursOffset, numberOfEventsToLoad)
  const events = iCalURL ? await fromICal(iCalURL) : googleSheetID ? await fromSheet(googleSheetID) : []
  return events.sort(byStart)
}

// Google calendars

type GoogleTime = {dateTime?: string; date?: string}
type GoogleEvent = {
  kind?: string
  id: string
  summary?: string
  description?: string
  location?: string
  start?: GoogleTime
  end?: GoogleTime
  htmlLink?: string
  hangoutLink?: string
}

/** From yesterday on. Less than a year, so that a yearly event is listed only once. */
const listedPeriod = () => ({from: dayjs().subtract(1, 'day'), to: dayjs().add(1, 'year').subtract(2, 'days')})

async function fromGoogleCalendar(calendarID: string, maxResults: number | string) {
  const {from, to} = listedPeriod()
  const query = new URLSearchParams({
    key: build.googleAPIKey,
    maxResults: String(maxResults),
    singleEvents: 'true',
    orderBy: 'startTime',
    timeMin: from.toISOString(),
    timeMax: to.toISOString(),
  })
  const response = await fetch(`${google.calendars}/${googleIDSegment(calendarID)}/events?${query}`)
  const {items} = (await response.json()) as {items?: GoogleEvent[]}
  if (!items) throw new Error(`Calendar ${calendarID} can't be read.`)
  return items
}

/**
 * Whether an event belongs in the list. The period is checked again in the device's time zone, since all-day events
 * have no time zone.
 */
function isListed({kind, summary, start, end = start}: GoogleEvent) {
  const {from, to} = listedPeriod()
  const [first, last] = [start, end].map(time => dayjs(time?.dateTime ?? time?.date ?? ''))
  // Empty calendars may contain this warning as an event.
  const isEvent = kind === 'calendar#event' && summary !== 'Warning: No events available'
  return isEvent && last?.isAfter(from) && first?.isBefore(to)
}

export async function fetchEventsFromGoogleCalendars(
  calendarIDs: string[],
  hoursOffset: number | string = 0,
  maxResults: number | string = 100,
) {
  // Per calendar. Admins enter this number as text, and may enter anything.
  const eventLimit = Number(maxResults) >= 1 && Number(maxResults) <= 500 ? maxResults : 100
  // All-day events have no time to correct.
  const addOffset = (time: string) =>
    hoursOffset && time.includes(':') ? addHoursInPlace(dayjs(time).toDate(), hoursOffset) : time
  const eventOf = ({id, summary, description, location, start, end, htmlLink, hangoutLink}: GoogleEvent) => {
    const startTime = addOffset(start?.dateTime ?? start?.date ?? '')
    const endTime = end?.dateTime ?? end?.date
    return {
      key: id,
      event: summary,
      day: startTime,
      startTime,
      endTime: endTime && addOffset(endTime),
      details: description,
      location: location ?? '',
      htmlLink: htmlLink ?? null,
      googleMeetLink: hangoutLink ?? null,
    } satisfies CalendarEvent
  }
  const calendars = await asyncMap(calendarIDs, calendarID => fromGoogleCalendar(calendarID, eventLimit))
  return calendars.flat().filter(isListed).map(eventOf).sort(byStart)
}

// Calendar files

/** Converts a local time in this time zone. If the device doesn't know the zone, the device's own zone is used. */
function timeInZone(zone: string, localTime: string) {
  try {
    return dayjs.tz(localTime, zone).toDate()
  } catch {
    return dayjs(localTime).toDate()
  }
}

/** Repeated events are listed once, at their first date. */
async function fromICal(url: string): Promise<CalendarEvent[]> {
  const [{default: ICAL}, text] = await Promise.all([import('ical.js'), fetch(url).then(file => file.text())])
  // Many files write all-day events without marking them as dates, which strict mode refuses.
  ICAL.design.strict = false
  const calendar = new ICAL.Component(ICAL.parse(text))
  const events = calendar.getAllSubcomponents('vevent').filter(component => component.getFirstProperty('dtstart'))
  const ownZone = dayjs.tz.guess()
  return events.map(component => {
    const {uid, summary, description, location, startDate, endDate} = new ICAL.Event(component)
    const zoneOf = (name: string) => component.getFirstProperty(name)?.getFirstParameter('tzid')
    const startZone = zoneOf('dtstart')
    const timeOf = (time: typeof startDate, zone = startZone) => {
      if (time.isDate) return time.toString()
      // Many files name a time zone without defining it. For these, `toJSDate` would use the device's own zone.
      // `timeInZone` is slow on phones, so it converts only times of other zones.
      const isElsewhere = zone && zone !== ownZone && time.zone === ICAL.Timezone.localTimezone
      return isElsewhere ? timeInZone(zone, time.toString()) : time.toJSDate()
    }
    const startTime = timeOf(startDate)
    return {
      key: uid,
      event: summary,
      day: startTime,
      startTime,
      endTime: timeOf(endDate, zoneOf('dtend')),
      details: description,
      location: location ?? '',
    }
  })
}

// Spreadsheets

async function fromSheet(spreadsheetID: string): Promise<CalendarEvent[]> {
  const rows = await fetchGoogleSheetData(spreadsheetID, 'events')
  return rows.map(({title, start = '', end = '', description = '', location = ''}, row) => {
    const startTime = toISOFormat(start)
    return {
      key: String(row),
      event: title,
      day: startTime,
      startTime,
      // A text like "noon" has no date: then the event has no end, as if the cell were empty.
      endTime: dayjs(toISOFormat(end)).isValid() ? toISOFormat(end) : undefined,
      details: description,
      location,
    }
  })
}
