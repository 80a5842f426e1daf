export type CalendarEntry = {
  title: string
  start: Date
  /** Of whole days the first one after them. */
  end: Date
  allDay?: boolean
  location?: string
  notes?: string
}

/** Opens the phone's own dialog for a new entry, filled in. */
export async function addToCalendar({start, end, ...entry}: CalendarEntry) {
  const {createEventInCalendarAsync} = await import('expo-calendar/legacy')
  await createEventInCalendarAsync({...entry, startDate: start, endDate: end})
}
