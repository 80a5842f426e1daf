import {useEffect, useState} from 'react'

/**
 * Whether somebody has waited longer than they would expect.
 * @param wait what they wait for, if anything: another one begins anew.
 * @param patience in ms.
 * @param since when they began, if it was before they could see it.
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
