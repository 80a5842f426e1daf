import dayjs from 'dayjs'

/** "Dec 5, 2025" */
export const shortDate = (time?: string) => (time ? dayjs(time).format('MMM D, YYYY') : '')
