import {useEffect, useState} from 'react'

/** Browsers and phones wait no longer than this. */
const longestWait = 2 ** 31 - 1

/** Notices also when the time passes while somebody looks at it. */
export function useIsPast(time: Date | null) {
  const [, redraw] = useState({})
  const rest = time ? time.getTime() - Date.now() : 0
  const isPast = time !== null && rest <= 0

  useEffect(() => {
    if (!time || isPast) return
    const wait = setTimeout(() => redraw({}), Math.min(time.getTime() - Date.now(), longestWait))
    return () => clearTimeout(wait)
  }, [time, isPast])
  return isPast
}
