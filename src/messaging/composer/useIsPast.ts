import {useEffect, useState} from 'react'

/** The maximum delay of `setTimeout`, about 25 days. Longer ones would end immediately. */
const maxTimeout = 2 ** 31 - 1

/** Whether the time is in the past. Re-renders the component when that changes. */
export function useIsPast(time: Date | null) {
  const [, rerender] = useState({})
  const remaining = time ? time.getTime() - Date.now() : 0

  useEffect(() => {
    if (remaining <= 0) return
    const timer = setTimeout(() => rerender({}), Math.min(remaining, maxTimeout))
    return () => clearTimeout(timer)
  }, [remaining])
  return time !== null && remaining <= 0
}
