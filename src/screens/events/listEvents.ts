import dayjs from 'dayjs'
import {friendlyDate} from '#/core/dates'
import {range} from '#/core/lists'
import {compareStrings, normalizeForSearch} from '#/core/text'
import type {CalendarEvent} from '#/data/events'
import {Util} from '#/services/Util'

/** One event on one day, as the list shows it. */
export type ListedEvent = CalendarEvent & {date: string; durationInDays: number; timeText: string}

export type EventSection = {title: string; data: ListedEvent[]}

const dayOf = (time: CalendarEvent['day']) => dayjs(time).format('YYYY-MM-DD')

/**
 * Full days between two times, also if daylight saving time begins or ends in between. An event without an end ends at
 * its start.
 */
const daysBetween = (start: CalendarEvent['day'], end: CalendarEvent['day'] = start) =>
  dayjs(end || start).diff(dayjs(start), 'day')

/** Returns one entry for the event, or one for each of its days if `splitsDays` is true. */
function entriesOf(event: CalendarEvent, splitsDays: boolean): ListedEvent[] {
  const days = daysBetween(event.startTime, event.endTime)
  const durationInDays = isAllDay(event) ? Math.max(1, days) : days
  const firstDay = {...event, date: dayOf(event.day), durationInDays}
  if (durationInDays < 1) return [{...firstDay, timeText: dayjs(event.startTime).format('h:mm a')}]
  if (durationInDays === 1) return [{...firstDay, timeText: 'All day'}]
  if (!splitsDays) return [{...firstDay, timeText: `${durationInDays} days`}]

  const otherDays = range(durationInDays - 1).map(n => {
    const date = dayjs(firstDay.date).add(n + 1, 'day')
    const day = dayOf(date.toDate())
    const endTime = dayOf(date.add(1, 'day').toDate())
    return {...firstDay, date: day, day, startTime: day, endTime, timeText: 'All day'}
  })
  return [{...firstDay, timeText: 'All day'}, ...otherDays]
}

/** Whether the event has no time of day. */
export const isAllDay = ({startTime}: Pick<CalendarEvent, 'startTime'>) =>
  typeof startTime === 'string' && !startTime.includes(':')

/**
 * Sorts the events of a day: all-day events first, then by start. Times aren't compared as texts, since calendars use
 * different time zones.
 */
const byStart = (a: ListedEvent, b: ListedEvent) =>
  Number(isAllDay(b)) - Number(isAllDay(a)) || dayjs(a.startTime).diff(b.startTime)

/** The days of an event from today on. An event that began earlier and hasn't ended yet is listed under today. */
function remainingEntries(event: CalendarEvent, splitsDays: boolean) {
  // Spreadsheets may contain events without a date.
  if (!dayjs(event.day).isValid()) return []
  const today = Util.getDaysSince0()
  const isOver = Util.getDaysSince0(event.day) < today && !dayjs(event.endTime || event.startTime).isAfter(dayjs())
  if (isOver) return []
  const futureEntries = entriesOf(event, splitsDays).filter(({date}) => Util.getDaysSince0(date) >= today)
  if (futureEntries.length > 0) return futureEntries
  // The event began earlier and is still going on, but all its entries are in the past.
  const until = `until ${dayjs(event.endTime).format('h:mm a')}`
  return entriesOf(event, false).map(entry => ({
    ...entry,
    date: dayOf(new Date()),
    timeText: entry.durationInDays > 0 ? entry.timeText : until,
  }))
}

/** Current and future events, grouped by day. */
export function listEvents(events: CalendarEvent[], splitsDays = false): EventSection[] {
  const entries = events
    .flatMap(event => remainingEntries(event, splitsDays))
    .sort((a, b) => compareStrings(a.date, b.date))

  const days = new Map<string, ListedEvent[]>()
  for (const entry of entries) {
    const title = friendlyDate(entry.date)
    days.set(title, [...(days.get(title) ?? []), entry])
  }
  return Array.from(days, ([title, data]) => ({title, data: data.sort(byStart)}))
}

/** Finds events whose title or location contains the whole phrase. */
export function searchEvents(sections: EventSection[], phrase: string): EventSection[] {
  const normalizedPhrase = normalizeForSearch(phrase)
  const data = sections
    .flatMap(section => section.data)
    .filter(({event = '', location = ''}) =>
      [event, location].some(text => normalizeForSearch(text).includes(normalizedPhrase)),
    )
  return [{title: 'Search Results:', data}]
}
