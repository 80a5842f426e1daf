export type TimeOfDay = 'morning' | 'afternoon' | 'evening'

/** What people call this time of day. */
export function timeOfDay(hour = new Date().getHours()): TimeOfDay {
  if (hour < 4 || hour > 17) return 'evening'
  return hour < 12 ? 'morning' : 'afternoon'
}

/** The greeting, and the colour of the sky behind it. */
export const greetings = {
  morning: {greeting: 'Good Morning', sky: 'white'},
  afternoon: {greeting: 'Good Afternoon', sky: '#b3d9f2'},
  evening: {greeting: 'Good Evening', sky: '#1f0041'},
}
