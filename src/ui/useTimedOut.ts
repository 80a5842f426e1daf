import {useEffect, useState} from 'react'

/**
 * Whether a timeout is over: to tell users that something takes long, or to end a notice or an animation.
 * @param wait what the timeout is for, such as a pending request. A new value restarts the timer, a falsy one stops it.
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
