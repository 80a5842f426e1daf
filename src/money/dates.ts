import dayjs from 'dayjs'

// What the payment processor counts in unix seconds, as people read it.

/** "Jan 5, 2025" */
export const dayOf = (seconds?: number | null) => (seconds ? dayjs.unix(seconds).format('MMM D, YYYY') : '')

/** "Jan 5" */
export const shortDayOf = (seconds?: number | null) => (seconds ? dayjs.unix(seconds).format('MMM D') : '')

/** "Jan 5, 2025 3:07 PM" */
export const timeOf = (seconds?: number | null) => (seconds ? dayjs.unix(seconds).format('MMM D, YYYY h:mm A') : '')
