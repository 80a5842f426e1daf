import dayjs from 'dayjs'
import {friendlyDate} from '#/core/dates'
import {range} from '#/core/lists'
import {compareTexts, normalizeForSearch} from '#/core/text'
import type {CalendarEvent} from '#/data/events'
import {Util} from '#/services/Util'

/** One event on one day, as the list shows it. */
export type ListedEvent = CalendarEvent & {date: string; durationInDays: number; timeText: string}

export type EventSection = {title: string; data: ListedEvent[]}

const dayOf = (time: CalendarEvent['day']) => dayjs(time).format('YYYY-MM-DD')

/** Full days between two times, whether or not the clocks changed. An event without an end ends at its start. */
const daysBetween = (start: CalendarEvent['day'], end: CalendarEvent['day'] = start) =>
  dayjs(end || start).diff(dayjs(start), 'day')

function entriesOf(event: CalendarEvent, splitsDays: boolean): ListedEvent[] {
  const days = daysBetween(event.startTime, event.endTime)
  const durationInDays = lastsWholeDays(event) ? Math.max(1, days) : days
  const first = {...event, date: dayOf(event.day), durationInDays}
  if (durationInDays < 1) return [{...first, timeText: dayjs(event.startTime).format('h:mm a')}]
  if (durationInDays === 1) return [{...first, timeText: 'All day'}]
  if (!splitsDays) return [{...first, timeText: `${durationInDays} days`}]

  const others = range(durationInDays - 1).map(n => {
    const date = dayjs(first.date).add(n + 1, 'day')
    const day = dayOf(date.toDate())
    const endTime = dayOf(date.add(1, 'day').toDate())
    return {...first, date: day, day, startTime: day, endTime, timeText: 'All day'}
  })
  return [{...first, timeText: 'All day'}, ...others]
}

/** Whether the event has no time of day. */
export const lastsWholeDays = ({startTime}: Pick<CalendarEvent, 'startTime'>) =>
  typeof startTime === 'string' && !startTime.includes(':')

/** All-day events come first. Times are compared as moments, not as texts, since calendars use different time zones. */
const byStart = (a: ListedEvent, b: ListedEvent) =>
  Number(lastsWholeDays(b)) - Number(lastsWholeDays(a)) || dayjs(a.startTime).diff(b.startTime)

/** The event's days from today on. If it began earlier and hasn't ended yet, it is listed under today. */
function entriesLeft(event: CalendarEvent, splitsDays: boolean) {
  // Spreadsheets may contain events without a date.
  if (!dayjs(event.day).isValid()) return []
  const today = Util.getDaysSince0()
  const isOver = Util.getDaysSince0(event.day) < today && !dayjs(event.endTime || event.startTime).isAfter(dayjs())
  if (isOver) return []
  const left = entriesOf(event, splitsDays).filter(({date}) => Util.getDaysSince0(date) >= today)
  if (left.length > 0) return left
  const until = `until ${dayjs(event.endTime).format('h:mm a')}`
  return entriesOf(event, false).map(entry => ({
    ...entry,
    date: dayOf(new Date()),
    timeText: entry.durationInDays > 0 ? entry.timeText : until,
  }))
}

/** Current and future events, grouped by day. */
export function listEvents(events: CalendarEvent[], splitsDays = false): EventSection[] {
  const entries = events.flatMap(event => entriesLeft(event, splitsDays)).sort((a, b) => compareTexts(a.date, b.date))

  const days = new Map<string, ListedEvent[]>()
  for (const entry of entries) {
    const title = friendlyDate(entry.date)
    days.set(title, [...(days.get(title) ?? []), entry])
  }
  return Array.from(days, ([title, data]) => ({title, data: data.sort(byStart)}))
}

/** Finds events whose title or location contains the whole phrase. */
export function searchEvents(sections: EventSection[], phrase: string): EventSection[] {
  const wanted = normalizeForSearch(phrase)
  const data = sections
    .flatMap(section => section.data)
    .filter(({event = '', location = ''}) => [event, location].some(text => normalizeForSearch(text).includes(wanted)))
  return [{title: 'Search Results:', data}]
}
