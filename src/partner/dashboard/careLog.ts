import dayjs from 'dayjs'
import {iconIDs} from '#/core/icons'
import type {CareLogEvent} from '#/core/partnerRecords'
import {capitalize} from '#/core/text'

// The teachers' records about a child on one day, as the parents see them.

const eventTypes = new Map([
  ['nap', {label: 'Nap', icon: iconIDs.sleep}],
  ['breakfast', {label: 'Breakfast', icon: 'dining'}],
  ['lunch', {label: 'Lunch', icon: 'dining'}],
  ['snack', {label: 'Snack', icon: iconIDs['food-apple-outline']}],
  ['dinner', {label: 'Dinner', icon: 'dining'}],
  ['am_snack', {label: 'Morning Snack', icon: iconIDs['food-apple-outline']}],
  ['pm_snack', {label: 'Afternoon Snack', icon: iconIDs['food-apple-outline']}],
  ['bottle', {label: 'Bottle', icon: iconIDs['baby-bottle-outline']}],
  ['toileting', {label: 'Toileting', icon: iconIDs.toilet}],
  ['diaper', {label: 'Diaper', icon: iconIDs['baby-face-outline']}],
  ['potty', {label: 'Potty Break', icon: iconIDs.toilet}],
  ['medication', {label: 'Medication', icon: 'emergency'}],
  ['temperature', {label: 'Temperature', icon: iconIDs.thermometer}],
])

const mealTypes = ['breakfast', 'lunch', 'dinner', 'am_snack', 'pm_snack']

/** Types of events that only concern the school. */
const schoolEventTypes = [
  'concentration',
  'attendance_state',
  'dropoff',
  'late_dropoff',
  'pickup',
  'late_pickup',
  'screening',
]

export type Entry = {id: number; label: string; icon: string; time: string; text: string; author?: string}

/** Divides a day's events into a timeline, notes and meals. The timeline is grouped by hour. */
export function dayLog(events: CareLogEvent[], firstName?: string) {
  const visibleEvents = events.filter(({event_type = ''}) => !schoolEventTypes.includes(event_type))
  const notes = visibleEvents.filter(({event_type}) => event_type === 'note')
  const mealEvents = visibleEvents.filter(({event_type = ''}) => mealTypes.includes(event_type))
  const others = visibleEvents.filter(event => event.event_type !== 'nap' && ![...notes, ...mealEvents].includes(event))
  const timeline = [...others, ...napsIn(visibleEvents, firstName || 'Child')]
  const hours = Array.from({length: 24}, (_, hour) => ({
    label: `${hour % 12 || 12} ${hour < 12 ? 'AM' : 'PM'}`,
    entries: entriesOf(timeline.filter(({time}) => time && dayjs(time).hour() === hour)),
  }))
  return {
    // Events without a time come first.
    hours: [{label: '', entries: entriesOf(timeline.filter(({time}) => !time))}, ...hours].filter(
      ({entries}) => entries.length > 0,
    ),
    notes: entriesOf(notes),
    meals: entriesOf(mealEvents),
  }
}

const timeOf = ({time}: CareLogEvent) => (time ? dayjs(time).valueOf() : 0)
const timeText = ({time}: CareLogEvent) => (time ? dayjs(time).format('h:mm A') : '')

const entriesOf = (events: CareLogEvent[]) =>
  [...events]
    .sort((a, b) => timeOf(a) - timeOf(b))
    .map((event): Entry => {
      const {id, event_type = '', created_by_name: author} = event
      const {label, icon} = eventTypes.get(event_type) ?? {label: capitalize(event_type), icon: iconIDs['star-outline']}
      return {id, label, icon, time: timeText(event), text: textOf(event), author}
    })

/**
 * Combines the start and the stop of each nap, which are separate events, into one event. Each start takes the first
 * later stop in the list that no other start has taken. If there is none, the child is still asleep.
 */
function napsIn(events: CareLogEvent[], name: string): CareLogEvent[] {
  const naps = events.filter(({event_type}) => event_type === 'nap')
  const stops = new Set(naps.filter(({value}) => value === 'stop'))
  return naps
    .filter(({value}) => value === 'start')
    .map(start => {
      const stop = [...stops].find(later => timeOf(later) > timeOf(start))
      if (stop) stops.delete(stop)
      // Removes the value "start", since `textOf` would return it instead of the text.
      return {...start, value: undefined, text: napText(name, start, stop)}
    })
}

function napText(name: string, start: CareLogEvent, stop?: CareLogEvent) {
  if (!stop) return `${name} is napping (started ${timeText(start)})`
  const exactMinutes = (timeOf(stop) - timeOf(start)) / 60_000
  const minutes = 5 * Math.round(exactMinutes / 5)
  const hours = Math.floor(minutes / 60)
  return `${name} napped for about ${hours > 0 ? `${hours}h ` : ''}${minutes % 60}m`
}

function textOf({event_type = '', value, value2, text}: CareLogEvent) {
  switch (event_type) {
    case 'bottle':
      return `Volume: ${value ?? ''}`
    case 'toileting':
    case 'diaper':
      return [toiletingText(value), toiletingText(value2)].filter(Boolean).join(', ') || 'Toileting'
    case 'note':
      return text || 'Note recorded'
    case 'temperature':
      return value ? `${value}°` : 'Temperature recorded'
    case 'am_snack':
    case 'pm_snack':
      return mealText(value, text) || 'Snack recorded'
    case 'breakfast':
    case 'lunch':
    case 'dinner':
      return mealText(value, text) || 'Meal recorded'
    default:
      return value || text || 'Recorded'
  }
}

const toiletingTexts = new Map([
  ['bm', 'BM'],
  ['wet_bm', 'Wet/BM'],
])
const toiletingText = (code = '') => toiletingTexts.get(code) ?? capitalize(code)

const amounts = new Map([
  ['Small', 'Some'],
  ['Medium', 'Most'],
  ['Large', 'All'],
])
const mealText = (amount = '', food?: string) => [amounts.get(amount) ?? amount, food].filter(Boolean).join(' - ')
