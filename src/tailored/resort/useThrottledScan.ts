import {useRef, useState} from 'react'

/**
 * Limits scans to one every half second, since the camera reports a visible code many times a second. Manual check-ins
 * (`isManual`) aren't limited.
 * @param onCode returns whether the code is valid. If undefined, scanning is off.
 */
export function useThrottledScan(onCode?: (code: string) => boolean) {
  const isLocked = useRef(false)
  const [isInvalid, setIsInvalid] = useState(false)
  /** Allows the next scan immediately. */
  const unlock = () => {
    isLocked.current = false
  }
  const scan = (code: string, isManual = false) => {
    if (!onCode || (isLocked.current && !isManual)) return
    isLocked.current = true
    setIsInvalid(!onCode(code))
    setTimeout(() => {
      unlock()
      setIsInvalid(false)
    }, 500)
  }
  return {scan, isInvalid, unlock}
}
