import {useEffect, useState} from 'react'

/**
 * Whether something takes longer than users expect.
 * @param wait what the user is waiting for, if anything. A new value restarts the timer.
 * @param timeout in ms.
 * @param since the start time, if it was before the component was mounted.
 */
export function useTimedOut(wait: unknown, timeout: number, since?: number) {
  const [isLate, setIsLate] = useState(false)
  useEffect(() => {
    if (!wait) return
    const timer = setTimeout(setIsLate, since === undefined ? timeout : since + timeout - Date.now(), true)
    return () => {
      clearTimeout(timer)
      setIsLate(false)
    }
  }, [wait, timeout, since])
  return isLate
}
