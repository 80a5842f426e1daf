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

/** Settings of the dining screen for campuses. */
const dining = {
  'food sheet id': build.foodSheetID,
  'food hours sheet id': build.foodHoursSheetID,
  'long button active': true,
  'long button text': 'Order Online',
  // The `navName` of a screen that shows a web page. The home screen's route has the same name, but isn't meant here.
  'long button navigate': 'root',
  'meal active': true,
  'meal text 1': 'Current meal swipe:',
  get 'meal text 2'() {
    return mealAt(new Date().getHours())
  },
}

export const getDiningSetting = <Key extends keyof typeof dining>(key: Key) => dining[key]
