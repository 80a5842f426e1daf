import dayjs from 'dayjs'
import dayOfYear from 'dayjs/plugin/dayOfYear'

dayjs.extend(dayOfYear)

/** The ski day of a time, as the number of a day in the year. A ski day begins at 5 am, since people ski until late. */
export const dayOfYearFrom5AM = (time: number) => dayjs(time).subtract(5, 'hour').dayOfYear()

/** Whether a stored time is on the current ski day. Ignores the year, which hardly ever matters. */
export const isSameSkiDay = (stored: string, now = Date.now()) =>
  dayOfYearFrom5AM(Number(stored)) === dayOfYearFrom5AM(now)

/** Formats a time, such as "9:05 AM on Jan 7". */
export const formatCheckInTime = (time: string) => dayjs(Number(time)).format('h:mm A [on] MMM D')
