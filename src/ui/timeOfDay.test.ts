import {timeOfDay} from './timeOfDay'

test('the evening ends at four, the morning at noon, the afternoon at six', () => {
  expect([0, 3, 4, 11, 12, 17, 18, 23].map(timeOfDay)).toEqual([
    'evening',
    'evening',
    'morning',
    'morning',
    'afternoon',
    'afternoon',
    'evening',
    'evening',
  ])
})
