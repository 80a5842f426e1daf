import {getDiningSetting, mealAt} from './dining'

test.each([
  [0, 'late night'],
  [2, 'none'],
  [7, 'breakfast: $5.25'],
  [11, 'lunch: $7.75'],
  [15, 'lunch: $7.75'],
  [16, 'dinner: $10.00'],
  [20, 'dinner: $10.00'],
  [21, 'late night: $5.25'],
])('at %d o’clock: %s', (hour, meal) => {
  expect(mealAt(hour)).toBe(meal)
})

test('the current meal changes while the app stays open', () => {
  jest.useFakeTimers()
  const meals = [8, 17].map(hour => {
    jest.setSystemTime(new Date(2027, 2, 9, hour))
    return getDiningSetting('meal text 2')
  })
  jest.useRealTimers()
  expect(meals).toEqual(['breakfast: $5.25', 'dinner: $10.00'])
})
