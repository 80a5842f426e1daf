import {useEffect, useState} from 'react'

/** The maximum delay of `setTimeout`. */
const maxWait = 2 ** 31 - 1

/** Whether the time is in the past. Re-renders the component when that changes. */
export function useIsPast(time: Date | null) {
  const [, redraw] = useState({})
  const rest = time ? time.getTime() - Date.now() : 0
  const isPast = time !== null && rest <= 0

  useEffect(() => {
    if (!time || isPast) return
    const wait = setTimeout(() => redraw({}), Math.min(time.getTime() - Date.now(), maxWait))
    return () => clearTimeout(wait)
  }, [time, isPast])
  return isPast
}
