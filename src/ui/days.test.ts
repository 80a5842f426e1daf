import dayjs from 'dayjs'
import {insertSlashes, isWithin, parseDay, weeksOf} from './days'

test.each([
  ['03042022', '2022-03-04'],
  ['3/4/2022', '2022-03-04'],
  ['12/31/1999', '1999-12-31'],
  ['02/30/2022', undefined],
  ['13/01/2022', undefined],
  ['3/4/22', undefined],
])('typing %s gives %s', (keys, day) => {
  const text = [...keys].reduce((input, key) => insertSlashes(input + key), '')
  expect(parseDay(text)?.format('YYYY-MM-DD')).toBe(day)
})

test('a range includes its first and last day', () => {
  const range = {startDate: new Date('2027-01-05T15:00'), endDate: new Date('2027-01-07T09:00')}
  const included = [4, 5, 6, 7, 8].filter(day => isWithin(dayjs(`2027-01-0${day}T12:00`), range))
  expect(included).toEqual([5, 6, 7])
})

test.each([
  ['2026-02', 4],
  ['2027-01', 6],
  ['2027-03', 5],
])('%s spans %i weeks', (month, count) => {
  const weeks = weeksOf(dayjs(`${month}-15`))
  expect(weeks).toHaveLength(count)
  expect(weeks.flat().filter(day => day.format('YYYY-MM') === month)).toHaveLength(dayjs(month).daysInMonth())
})
