import {build} from '#build/build'

const meals: [fromHour: number, meal: string][] = [
  [21, 'late night: $5.25'],
  [16, 'dinner: $10.00'],
  [11, 'lunch: $7.75'],
  [7, 'breakfast: $5.25'],
  [2, 'none'],
  [0, 'late night'],
]

export const mealAt = (hour: number) => meals.find(([fromHour]) => hour >= fromHour)?.[1]

const start = new Date()

/** From Sunday, 0, on: of the day on which the program started, also after midnight. */
export const weekday = start.getDay()

const dining = {
  'food sheet id': build.foodSheetID,
  'food hours sheet id': build.foodHoursSheetID,
  'long button active': true,
  'long button text': 'Order Online',
  'long button navigate': 'root',
  'meal active': true,
  'meal text 1': 'Current meal swipe:',
  /** As it was when the program started. */
  'meal text 2': mealAt(start.getHours()),
}

export const food = <Key extends keyof typeof dining>(key: Key) => dining[key]
