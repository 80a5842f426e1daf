import {dayLog} from './careLog'

type Event = Parameters<typeof dayLog>[0][number]

let id = 0
const eventAt = (clock: string, event_type: string, value?: string, fields?: Partial<Event>): Event => ({
  id: ++id,
  event_type,
  value,
  time: new Date(`2026-03-04T${clock}`).toISOString(),
  ...fields,
})
const nap = (clock: string, value: string) => eventAt(clock, 'nap', value)

/** The day's timeline as texts. */
const timelineOf = (events: Event[], name = 'Ivy') =>
  dayLog(events, name).hours.flatMap(({label, entries}) => [label, ...entries.map(({time, text}) => `${time} ${text}`)])

test.each<[string, Event[], string[]]>([
  ['92 minutes', [nap('09:00', 'start'), nap('10:32', 'stop')], ['9 AM', '9:00 AM Ivy napped for about 1h 30m']],
  ['7.5 minutes', [nap('13:00', 'start'), nap('13:07:30', 'stop')], ['1 PM', '1:00 PM Ivy napped for about 10m']],
  [
    'a stop that is listed before its start',
    [nap('10:00', 'stop'), nap('09:57', 'start')],
    ['9 AM', '9:57 AM Ivy napped for about 5m'],
  ],
  [
    'a stop at the same instant',
    [nap('13:00', 'start'), nap('13:00', 'stop')],
    ['1 PM', '1:00 PM Ivy is napping (started 1:00 PM)'],
  ],
  ['a stop alone', [nap('13:00', 'stop')], []],
  [
    'two that overlap',
    [nap('09:00', 'start'), nap('09:30', 'start'), nap('10:00', 'stop'), nap('10:45', 'stop')],
    ['9 AM', '9:00 AM Ivy napped for about 1h 0m', '9:30 AM Ivy napped for about 1h 15m'],
  ],
])('naps: %s', (_, events, expected) => expect(timelineOf(events)).toEqual(expected))

test('the timeline is grouped by hour and sorted by time, without events that only concern the school', () => {
  const events = [
    eventAt('23:40', 'mood', 'Wide awake'),
    eventAt('12:15', 'potty'),
    eventAt('10:20', 'screening', 'ok'),
    eventAt('10:50', 'snack', 'Half a pear'),
    eventAt('10:05', 'medication', undefined, {text: 'Drops'}),
    eventAt('00:15', 'bottle', '6 oz'),
    eventAt('00:15', 'medication', 'Ibuprofen', {time: undefined}),
  ]
  // Events without a time come first, under an empty heading.
  expect(timelineOf(events)).toEqual([
    ...['', ' Ibuprofen', '12 AM', '12:15 AM Volume: 6 oz', '10 AM', '10:05 AM Drops', '10:50 AM Half a pear'],
    ...['12 PM', '12:15 PM Recorded', '11 PM', '11:40 PM Wide awake'],
  ])
})

test.each<[string, Partial<Event>, string]>([
  ['diaper', {value: 'wet_bm', value2: 'declined'}, 'Wet/BM, Declined'],
  ['toileting', {value: '', value2: 'attempted'}, 'Attempted'],
  ['diaper', {}, 'Toileting'],
  ['temperature', {value: '98.6'}, '98.6°'],
  ['lunch', {value: 'Large', text: 'pasta'}, 'All - pasta'],
  ['am_snack', {value: 'Medium'}, 'Most'],
  ['pm_snack', {}, 'Snack recorded'],
  ['dinner', {text: 'rice'}, 'rice'],
  ['note', {}, 'Note recorded'],
])('%s %j reads %s', (kind, more, expected) => {
  const {hours, notes, meals} = dayLog([eventAt('12:00', kind, undefined, more)])
  const [entry] = [...hours.flatMap(({entries}) => entries), ...notes, ...meals]
  expect(entry?.text).toBe(expected)
})
