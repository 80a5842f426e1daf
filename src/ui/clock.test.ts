import dayjs from 'dayjs'
import {insertColon, parseTime} from './clock'

test.each([
  ['230', 'AM', '02:30'],
  ['2:30', 'PM', '14:30'],
  ['1205', 'AM', '00:05'],
  ['12:05', 'PM', '12:05'],
  ['1430', 'AM', '14:30'],
  ['0030', 'PM', '00:30'],
  ['0800', 'PM', '08:00'],
  ['23', 'PM', undefined],
  ['2:60', 'PM', undefined],
  ['2500', 'PM', undefined],
])('typing %s when the old time was %s gives %s', (keys, half, time) => {
  const text = [...keys].reduce((input, key) => insertColon(input + key), '')
  const oldTime = dayjs(`2027-01-05T${half === 'AM' ? '08' : '20'}:15`)
  expect(parseTime(text, oldTime)?.format('YYYY-MM-DD HH:mm')).toBe(time && `2027-01-05 ${time}`)
})
