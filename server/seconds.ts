// Times in unix seconds, as the payment processor uses them.

export const secondsPerDay = 24 * 3600

export const secondsOf = (time: Date) => Math.floor(time.getTime() / 1000)
export const secondsNow = ({now}: {now(): Date}) => secondsOf(now())

export const isoOf = (seconds: number) => new Date(seconds * 1000).toISOString()
