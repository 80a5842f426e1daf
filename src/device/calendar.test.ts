import {Platform} from 'react-native'
import {addToCalendar} from './calendar'

const mockCreate = jest.fn()
jest.mock('expo-calendar/legacy', () => ({createEventInCalendarAsync: mockCreate}))

test('on Android, whole days last from midnight to midnight in UTC', async () => {
  jest.replaceProperty(Platform, 'OS', 'android')
  const [start, end] = [new Date(2027, 2, 10), new Date(2027, 2, 12)]
  await addToCalendar({title: 'Trip', start, end, allDay: true})
  await addToCalendar({title: 'Fair', start, end: start, allDay: true})
  const days = mockCreate.mock.calls.map(([{startDate, endDate}]) => [startDate.toISOString(), endDate.toISOString()])
  const [first, second, third] = [10, 11, 12].map(day => `2027-03-${day}T00:00:00.000Z`)
  expect(days).toEqual([
    [first, third],
    [first, second],
  ])
})
