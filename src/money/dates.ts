import dayjs from 'dayjs'

// Formats times that the payment processor counts in Unix seconds.

/** "Jan 5, 2025" */
export const dayOf = (seconds?: number | null) => (seconds ? dayjs.unix(seconds).format('MMM D, YYYY') : '')

/** "Jan 5" */
export const shortDayOf = (seconds?: number | null) => (seconds ? dayjs.unix(seconds).format('MMM D') : '')

/** "Jan 5, 2025 3:07 PM" */
export const dayAndTimeOf = (seconds?: number | null) =>
  seconds ? dayjs.unix(seconds).format('MMM D, YYYY h:mm A') : ''

/** "Jan 5", or "Jan 5, 2025" in another year. */
export const dayWithYearIfNeeded = (seconds?: number | null, now = Date.now()) =>
  dayjs.unix(seconds ?? 0).isSame(now, 'year') ? shortDayOf(seconds) : dayOf(seconds)
