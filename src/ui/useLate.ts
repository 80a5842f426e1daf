import {useEffect, useState} from 'react'

/**
 * Whether something takes longer than users expect.
 * @param wait what the user is waiting for, if anything. A new value restarts the timer.
 * @param patience in ms.
 * @param since the start time, if it was before the component was mounted.
 */
export function useLate(wait: unknown, patience: number, since?: number) {
  const [isLate, setIsLate] = useState(false)
  useEffect(() => {
    if (!wait) return
    const timer = setTimeout(setIsLate, since === undefined ? patience : since + patience - Date.now(), true)
    return () => {
      clearTimeout(timer)
      setIsLate(false)
    }
  }, [wait, patience, since])
  return isLate
}
