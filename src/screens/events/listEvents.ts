import dayjs from 'dayjs'
import {compareTexts, plainLetters} from '#/core/text'
import type {CalendarEvent} from '#/data/events'
import {Util} from '#/services/Util'

/** One event on one day, as the list shows it. */
export type ListedEvent = CalendarEvent & {date: string; durationInDays: number; timeText: string}

export type EventSection = {title: string; data: ListedEvent[]}

const dayOf = (time: CalendarEvent['day']) => dayjs(time).format('YYYY-MM-DD')

/** Full days between two times, whatever the clocks did meanwhile. An event without an end ends at its start. */
const daysBetween = (start: CalendarEvent['day'], end: CalendarEvent['day'] = start) =>
  dayjs(end || start).diff(dayjs(start), 'day')

function entriesOf(event: CalendarEvent, splitsDays: boolean): ListedEvent[] {
  const days = daysBetween(event.startTime, event.endTime)
  const durationInDays = lastsWholeDays(event) ? Math.max(1, days) : days
  const first = {...event, date: dayOf(event.day), durationInDays}
  if (durationInDays < 1) return [{...first, timeText: dayjs(event.startTime).format('h:mm a')}]
  if (durationInDays === 1) return [{...first, timeText: 'All day'}]
  if (!splitsDays) return [{...first, timeText: `${durationInDays} days`}]

  const others = Util.range(durationInDays - 1).map(n => {
    const date = dayjs(first.date).add(n + 1, 'day')
    const day = dayOf(date.toDate())
    const endTime = dayOf(date.add(1, 'day').toDate())
    return {...first, date: day, day, startTime: day, endTime, timeText: 'All day'}
  })
  return [{...first, timeText: 'All day'}, ...others]
}

/** An event without a time of day. */
export const lastsWholeDays = ({startTime}: Pick<CalendarEvent, 'startTime'>) =>
  typeof startTime === 'string' && !startTime.includes(':')

/** Events that last whole days come first. Each calendar writes times in its own zone, so only moments compare. */
const byStart = (a: ListedEvent, b: ListedEvent) =>
  Number(lastsWholeDays(b)) - Number(lastsWholeDays(a)) || dayjs(a.startTime).diff(b.startTime)

/** The days of an event from today on. One that began earlier and still goes on stands under today. */
function entriesLeft(event: CalendarEvent, splitsDays: boolean) {
  // Spreadsheets also hold what has no date yet.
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

/** What goes on or is still to come, day by day. */
export function listEvents(events: CalendarEvent[], splitsDays = false): EventSection[] {
  const entries = events.flatMap(event => entriesLeft(event, splitsDays)).sort((a, b) => compareTexts(a.date, b.date))

  const days = new Map<string, ListedEvent[]>()
  for (const entry of entries) {
    const title = Util.friendlyDate(entry.date)
    days.set(title, [...(days.get(title) ?? []), entry])
  }
  return Array.from(days, ([title, data]) => ({title, data: data.sort(byStart)}))
}

/** The phrase counts as one piece, in the title or else the place. */
export function searchEvents(sections: EventSection[], phrase: string): EventSection[] {
  const wanted = plainLetters(phrase)
  const data = sections
    .flatMap(section => section.data)
    .filter(({event = '', location = ''}) => [event, location].some(text => plainLetters(text).includes(wanted)))
  return [{title: 'Search Results:', data}]
}
