import type {CareLogEvent} from '#/core/partnerRecords'
import {type EnrolledChild, fullName, type School} from './school.ts'

/** An entry of the care log. `details` are further fields of its record. */
type Entry = [time: string, kind: string, value?: string, details?: {text?: string; value2?: string}]

/** Picks one of several values. The same child gets the same value for the whole day. */
type PickValue = <Choice>(...choices: [Choice, ...Choice[]]) => Choice

const amounts = ['Small', 'Medium', 'Large'] as const
const lunches = ['pasta', 'rice and peas', 'noodle soup', 'bean wraps', 'pancakes'] as const

const toddlerEntries = (pick: PickValue): Entry[] => [
  ['08:10', 'dropoff'],
  ['08:35', 'diaper', 'wet'],
  ['09:15', 'am_snack', pick(...amounts), {text: 'banana'}],
  ['10:05', 'bottle', pick('6 oz', '5 oz', '7 oz')],
  // "bm" is a bowel movement.
  ['10:40', 'diaper', pick('wet_bm', 'dry'), {value2: pick('declined', 'attempted', 'urine')}],
  ['11:30', 'lunch', pick(...amounts), {text: pick(...lunches)}],
  ['12:05', 'nap', 'start'],
  [pick('13:52', '14:10', '13:35'), 'nap', 'stop'],
  ['14:20', 'mood', pick('Cheerful', 'Thoughtful', 'In love with the broom')],
  ['15:00', 'pm_snack', 'Medium'],
  ['15:20', 'note', undefined, {text: pick('Said “more” and meant the rain.', 'Shared the red truck. Twice!')}],
  ['16:30', 'pickup'],
]

const preschoolEntries = (pick: PickValue): Entry[] => [
  ['08:20', 'attendance_state', 'present'],
  ['09:30', 'am_snack', pick(...amounts), {text: pick('apple slices', 'crackers and cheese')}],
  ['09:50', 'toileting', '', {value2: pick('urine', 'attempted')}],
  [
    '10:30',
    'activity',
    undefined,
    {text: pick('Watered the beans', 'Built a bridge for the snail', 'Baked flat bread')},
  ],
  ['11:45', 'lunch', pick('Large', 'Medium'), {text: pick(...lunches)}],
  ['12:50', 'nap', 'start'],
  ['14:22', 'nap', 'stop'],
  ['14:40', 'snack', pick('Half a pear', 'Carrot sticks')],
  [
    '15:10',
    'note',
    undefined,
    {text: pick('Asked where the otters sleep. We are looking into it.', 'A scraped knee, one plaster, no tears.')},
  ],
  ['15:30', 'temperature', pick('98.6', '98.4')],
]

const schoolEntries = (pick: PickValue): Entry[] => [
  ['08:25', 'attendance_state', 'present'],
  ['10:15', 'activity', undefined, {text: pick('Measured the creek', 'Choir', 'Chess with the Herons')}],
  ['12:10', 'lunch', pick(...amounts), {text: pick(...lunches)}],
  ['13:30', 'behavior', pick('Helped a younger child', 'Kept at it')],
  ['14:45', 'note', undefined, {text: pick('Indoor shoes are getting small.', 'Please bring the library book back.')}],
]

const dayLength = 86_400_000

/**
 * The care log of a child for one day, up to `now`. On weekends, only classrooms of the level "Primary" have entries.
 * The demo's Jonah is in such a classroom, so that there is always a care log to show.
 */
export function careLog(school: School, child: EnrolledChild, day: string, now: Date): CareLogEvent[] {
  const date = new Date(`${day}T00:00`)
  const dayNumber = Math.round(Date.parse(day) / dayLength)
  const pick: PickValue = (...choices) => choices[(dayNumber + child.id) % choices.length] ?? choices[0]

  const room = school.all('classrooms').find(({id}) => child.classroom_ids?.includes(id))
  const isWeekend = date.getDay() % 6 === 0
  const isAway = day < (child.first_day ?? '') || (child.last_day && day > child.last_day)
  if (!room || isAway || (isWeekend && room.level !== 'Primary')) return []

  // "Primary" is the level for ages three to six.
  const entriesFor = {Toddler: toddlerEntries, Primary: preschoolEntries}[room.level ?? ''] ?? schoolEntries
  const teachers = school.all('users').filter(({roles}) => roles.includes('teacher'))
  const author = teachers[room.id % teachers.length]
  return entriesFor(pick)
    .map(([time, event_type, value, details], n) => ({
      id: (dayNumber * 1000 + (child.id % 1000)) * 100 + n,
      event_type,
      value,
      ...details,
      time: new Date(`${day}T${time}`).toISOString(),
      created_by_name: author && fullName(author),
    }))
    .filter(({time}) => new Date(time) <= now)
}
