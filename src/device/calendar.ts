import {Platform} from 'react-native'

export type CalendarEntry = {
  title: string
  start: Date
  /** For whole days: the first day after the event. */
  end: Date
  allDay?: boolean
  location?: string
  notes?: string
}

/** Whether the dialog for new calendar entries needs a permission, as on iPhones before iOS 17. */
const needsPermission = Platform.OS === 'ios' && Number.parseInt(String(Platform.Version), 10) < 17

/** Opens the phone's dialog for a new calendar entry, with the fields filled in. Rejects if that isn't possible. */
export async function addToCalendar({start, end, allDay, ...entry}: CalendarEntry) {
  const {createEventInCalendarAsync, requestCalendarPermissionsAsync} = await import('expo-calendar/legacy')
  if (needsPermission && !(await requestCalendarPermissionsAsync()).granted)
    throw new Error('The permission for the calendar was refused.')
  const times = allDay ? wholeDays(start, end) : {startDate: start, endDate: end}
  await createEventInCalendarAsync({...entry, allDay, ...times})
}

const midnightInUTC = (day: Date) => Date.UTC(day.getFullYear(), day.getMonth(), day.getDate())

/** Android expects whole days in UTC, ending at the next midnight. On iPhones, that midnight would add another day. */
function wholeDays(start: Date, end: Date) {
  if (Platform.OS !== 'android') {
    return {startDate: start, endDate: end > start ? new Date(end.getTime() - 1000) : end}
  }
  const first = midnightInUTC(start)
  return {startDate: new Date(first), endDate: new Date(Math.max(midnightInUTC(end), first + 86_400_000))}
}
