/*
 * Makes up the events of two calendars, in the form that Google Calendar uses, and returns them by
 * calendar id in order of their start. Each lookup builds a new list, so sorting it in place
 * affects no other caller.
 */
import {happenings} from '../seeds/calendar.ts'
import {dayAhead} from '../seeds/time.ts'

/**
 * `dateTime` is for events with a time, `date` for whole days.
 */
type Moment = {dateTime: string} | {date: string}
/**
 * The end is exclusive: the bridge day starts on day 9 and ends on day 10.
 */
type CalendarEvent = {id: string; summary: string; description?: string; location?: string; start: Moment; end: Moment}

/**
 * A time without an offset is read in the server's time zone, then written in UTC.
 */
const moment = (day: string, time?: string): Moment =>
  time ? {dateTime: new Date(`${day}T${time}`).toISOString()} : {date: day}

/** Keyed by id: the school's upcoming events, and the days when it is closed. */
const calendars: Record<string, () => CalendarEvent[]> = {
  'school@example.org': () =>
    happenings().map(({id, title, details, place, day, dayAfter, from, to}) => ({
      id,
      summary: title,
      description: details,
      location: place,
      start: moment(day, from),
      end: moment(to ? day : dayAfter, to),
    })),
  'holidays@example.org': () => [
    {id: 'bridge', summary: 'Bridge day', start: {date: dayAhead(9)}, end: {date: dayAhead(10)}},
    {id: 'break', summary: 'Mid-term break', start: {date: dayAhead(23)}, end: {date: dayAhead(26)}},
  ],
}

const timeOf = (moment: Moment) => ('date' in moment ? moment.date : moment.dateTime)
export const startOf = ({start}: CalendarEvent) => timeOf(start)
export const endOf = ({end}: CalendarEvent) => timeOf(end)

/** Sorted by start. Null if there is no such calendar. */
export const eventsOf = (id: string) =>
  Object.hasOwn(calendars, id)
    ? (calendars[id]?.().sort((a, b) => Date.parse(startOf(a)) - Date.parse(startOf(b))) ?? null)
    : null
