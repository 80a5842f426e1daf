import dayjs from 'dayjs'

// What the payment processor counts in unix seconds, as people read it.

/** "Jan 5, 2025" */
export const dayOf = (seconds?: number | null) => (seconds ? dayjs.unix(seconds).format('MMM D, YYYY') : '')

/** "Jan 5" */
export const shortDayOf = (seconds?: number | null) => (seconds ? dayjs.unix(seconds).format('MMM D') : '')

/** "Jan 5, 2025 3:07 PM" */
export const timeOf = (seconds?: number | null) => (seconds ? dayjs.unix(seconds).format('MMM D, YYYY h:mm A') : '')

/** "Jan 5", and "Jan 5, 2025" in another year. */
export const nearDayOf = (seconds?: number | null, now = Date.now()) =>
  dayjs.unix(seconds ?? 0).isSame(now, 'year') ? shortDayOf(seconds) : dayOf(seconds)
