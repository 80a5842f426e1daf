import type {CalendarEvent} from '#/data/events'
import {listEvents, searchEvents} from './listEvents'

beforeEach(() => jest.useFakeTimers({now: new Date(2027, 2, 9, 12)}))
afterEach(() => jest.useRealTimers())

const event = (key: string, startTime: string, endTime?: string): CalendarEvent => ({
  key,
  event: key,
  day: startTime,
  startTime,
  endTime,
  location: '',
})
const titlesAndTimes = (events: CalendarEvent[], splitsDays?: boolean) =>
  listEvents(events, splitsDays).map(({title, data}) => [
    title,
    ...data.map(({key, timeText}) => `${key}, ${timeText}`),
  ])

test.each<[string, CalendarEvent, boolean, string[][]]>([
  ['a short event', event('tea', '2027-03-09T09:00', '2027-03-09T17:00'), true, [['Today (Mar 9)', 'tea, 9:00 am']]],
  ['an event without an end', event('tea', '2027-03-09T09:00'), true, [['Today (Mar 9)', 'tea, 9:00 am']]],
  ['an all-day event', event('fair', '2027-03-10', '2027-03-11'), true, [['Tomorrow (Mar 10)', 'fair, All day']]],
  ['an all-day event without an end', event('fair', '2027-03-10'), true, [['Tomorrow (Mar 10)', 'fair, All day']]],
  ['an event without a date', event('gala', 'in June'), false, []],
  ['an event that ended yesterday', event('trip', '2027-03-07', '2027-03-09'), false, []],
  ['an event that ended this morning', event('ball', '2027-03-08T20:00', '2027-03-09T02:00'), false, []],
  [
    'an event that hasn’t ended yet',
    event('trip', '2027-03-08', '2027-03-12'),
    false,
    [['Today (Mar 9)', 'trip, 4 days']],
  ],
  [
    'an overnight event that hasn’t ended yet',
    event('ball', '2027-03-08T20:00', '2027-03-09T14:00'),
    false,
    [['Today (Mar 9)', 'ball, until 2:00 pm']],
  ],
  [
    'the remaining days of an event',
    event('trip', '2027-03-08', '2027-03-11'),
    true,
    [
      ['Today (Mar 9)', 'trip, All day'],
      ['Tomorrow (Mar 10)', 'trip, All day'],
    ],
  ],
  [
    'the last hours of an event',
    event('camp', '2027-03-07T10:00', '2027-03-09T18:00'),
    true,
    [['Today (Mar 9)', 'camp, 2 days']],
  ],
  [
    'several days in one entry',
    event('trip', '2027-03-10', '2027-03-13'),
    false,
    [['Tomorrow (Mar 10)', 'trip, 3 days']],
  ],
  [
    'several days in separate entries, while the clocks change',
    event('trip', '2027-03-13', '2027-03-16'),
    true,
    [
      ['Saturday (Mar 13)', 'trip, All day'],
      ['Sunday (Mar 14)', 'trip, All day'],
      ['Monday (Mar 15)', 'trip, All day'],
    ],
  ],
  [
    'one entry for each full 24 hours of an event with times of day',
    event('camp', '2027-03-10T10:00', '2027-03-12T18:00'),
    true,
    [
      ['Tomorrow (Mar 10)', 'camp, All day'],
      ['Thursday (Mar 11)', 'camp, All day'],
    ],
  ],
])('%s', (_, calendarEvent, splitsDays, sections) =>
  expect(titlesAndTimes([calendarEvent], splitsDays)).toEqual(sections),
)

test('all-day events come first, and a day at least a week ahead is titled like "Saturday, May 15th"', () => {
  const events = [
    event('late', '2027-03-10T19:00', '2027-03-10T20:00'),
    event('early', '2027-03-10T08:00', '2027-03-10T09:00'),
    event('holiday', '2027-03-10', '2027-03-11'),
    event('play', '2027-05-15T18:00', '2027-05-15T20:00'),
  ]
  expect(titlesAndTimes(events)).toEqual([
    ['Tomorrow (Mar 10)', 'holiday, All day', 'early, 8:00 am', 'late, 7:00 pm'],
    ['Saturday, May 15th', 'play, 6:00 pm'],
  ])
})

test('sorts events of different time zones by moment', () => {
  const events = [event('second', '2027-03-11T08:00:00-08:00'), event('first', '2027-03-11T09:00:00-05:00')]
  expect(listEvents(events).flatMap(({data}) => data.map(({key}) => key))).toEqual(['first', 'second'])
})

test('finds events whose title or location contains the whole phrase', () => {
  const sections = listEvents([
    {...event('Spring Fair', '2027-03-10T08:00'), location: 'Meadow'},
    {...event('Choir', '2027-03-11T08:00'), location: 'Spring Hall'},
  ])
  const found = (phrase: string) => searchEvents(sections, phrase)[0]?.data.map(({key}) => key)
  expect(found('spring')).toEqual(['Spring Fair', 'Choir'])
  expect(found('spring f')).toEqual(['Spring Fair'])
  expect(found('fair spring')).toEqual([])
})
