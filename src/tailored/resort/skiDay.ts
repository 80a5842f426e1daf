import dayjs from 'dayjs'
import dayOfYear from 'dayjs/plugin/dayOfYear'

dayjs.extend(dayOfYear)

/** People ski until late: their day goes from five in the morning to the next. */
export const skiDay = (time: number) => dayjs(time).subtract(5, 'hour').dayOfYear()

export const isSameSkiDay = (stored: string, now = Date.now()) => skiDay(Number(stored)) === skiDay(now)

/** "9:05 AM on Jan 7" */
export const atTime = (time: string) => dayjs(Number(time)).format('h:mm A [on] MMM D')
