import {Platform} from 'react-native'

export type CalendarEntry = {
  title: string
  start: Date
  /** Of whole days the first one after them. */
  end: Date
  allDay?: boolean
  location?: string
  notes?: string
}

/** Since iOS 17 the dialog needs no permission, as on Android. */
const needsPermission = Platform.OS === 'ios' && Number.parseInt(String(Platform.Version), 10) < 17

/** Opens the phone's own dialog for a new entry, filled in. Rejects where it can't. */
export async function addToCalendar({start, end, allDay, ...entry}: CalendarEntry) {
  const {createEventInCalendarAsync, requestCalendarPermissionsAsync} = await import('expo-calendar/legacy')
  if (needsPermission && !(await requestCalendarPermissionsAsync()).granted) throw new Error('The calendar is closed.')
  // To a phone the midnight after a whole day belongs to one more.
  const endDate = allDay && end > start ? new Date(end.getTime() - 1000) : end
  await createEventInCalendarAsync({...entry, allDay, startDate: start, endDate})
}
