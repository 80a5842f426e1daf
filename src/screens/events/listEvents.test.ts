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
const shown = (events: CalendarEvent[], splitsDays?: boolean) =>
  listEvents(events, splitsDays).map(({title, data}) => [
    title,
    ...data.map(({key, timeText}) => `${key}, ${timeText}`),
  ])

test.each<[string, CalendarEvent, boolean, string[][]]>([
  ['a short event', event('tea', '2027-03-09T09:00', '2027-03-09T17:00'), true, [['Today (Mar 9)', 'tea, 9:00 am']]],
  ['one without an end', event('tea', '2027-03-09T09:00'), true, [['Today (Mar 9)', 'tea, 9:00 am']]],
  ['a whole day', event('fair', '2027-03-10', '2027-03-11'), true, [['Tomorrow (Mar 10)', 'fair, All day']]],
  ['a whole day without an end', event('fair', '2027-03-10'), true, [['Tomorrow (Mar 10)', 'fair, All day']]],
  ['one without a date yet', event('gala', 'in June'), false, []],
  ['one that ended yesterday', event('trip', '2027-03-07', '2027-03-09'), false, []],
  ['one that ended this morning', event('ball', '2027-03-08T20:00', '2027-03-09T02:00'), false, []],
  ['one that goes on', event('trip', '2027-03-08', '2027-03-12'), false, [['Today (Mar 9)', 'trip, 4 days']]],
  [
    'a night that goes on',
    event('ball', '2027-03-08T20:00', '2027-03-09T14:00'),
    false,
    [['Today (Mar 9)', 'ball, until 2:00 pm']],
  ],
  [
    'the days that are left of one',
    event('trip', '2027-03-08', '2027-03-11'),
    true,
    [
      ['Today (Mar 9)', 'trip, All day'],
      ['Tomorrow (Mar 10)', 'trip, All day'],
    ],
  ],
  [
    'the last hours of one',
    event('camp', '2027-03-07T10:00', '2027-03-09T18:00'),
    true,
    [['Today (Mar 9)', 'camp, 2 days']],
  ],
  ['whole days together', event('trip', '2027-03-10', '2027-03-13'), false, [['Tomorrow (Mar 10)', 'trip, 3 days']]],
  [
    'whole days apart, over a change of the clocks',
    event('trip', '2027-03-13', '2027-03-16'),
    true,
    [
      ['Saturday (Mar 13)', 'trip, All day'],
      ['Sunday (Mar 14)', 'trip, All day'],
      ['Monday (Mar 15)', 'trip, All day'],
    ],
  ],
  [
    'hours over days',
    event('camp', '2027-03-10T10:00', '2027-03-12T18:00'),
    true,
    [
      ['Tomorrow (Mar 10)', 'camp, All day'],
      ['Thursday (Mar 11)', 'camp, All day'],
    ],
  ],
])('%s', (_, given, splitsDays, sections) => expect(shown([given], splitsDays)).toEqual(sections))

test('a day begins with what lasts all of it, and later days have their date', () => {
  const events = [
    event('late', '2027-03-10T19:00', '2027-03-10T20:00'),
    event('early', '2027-03-10T08:00', '2027-03-10T09:00'),
    event('holiday', '2027-03-10', '2027-03-11'),
    event('play', '2027-05-15T18:00', '2027-05-15T20:00'),
  ]
  expect(shown(events)).toEqual([
    ['Tomorrow (Mar 10)', 'holiday, All day', 'early, 8:00 am', 'late, 7:00 pm'],
    ['Saturday, May 15th', 'play, 6:00 pm'],
  ])
})

test('calendars of several zones stand in one order', () => {
  const events = [event('second', '2027-03-11T08:00:00-08:00'), event('first', '2027-03-11T09:00:00-05:00')]
  expect(listEvents(events).flatMap(({data}) => data.map(({key}) => key))).toEqual(['first', 'second'])
})

test('a search finds the phrase as one piece, in the title or the place', () => {
  const sections = listEvents([
    {...event('Spring Fair', '2027-03-10T08:00'), location: 'Meadow'},
    {...event('Choir', '2027-03-11T08:00'), location: 'Spring Hall'},
  ])
  const found = (phrase: string) => searchEvents(sections, phrase)[0]?.data.map(({key}) => key)
  expect(found('spring')).toEqual(['Spring Fair', 'Choir'])
  expect(found('spring f')).toEqual(['Spring Fair'])
  expect(found('fair spring')).toEqual([])
})
