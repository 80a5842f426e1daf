import {useRef, useState} from 'react'

/**
 * Throttles the camera, which reports a visible code many times a second, to one code every half second. `read` returns
 * whether the code is valid. Without it, scanning is off.
 */
export function useScans(read?: (code: string) => boolean) {
  const isLocked = useRef(false)
  const [isInvalid, setIsInvalid] = useState(false)
  const unlock = () => {
    isLocked.current = false
  }
  const scan = (code: string, isPicked = false) => {
    if (!read || (isLocked.current && !isPicked)) return
    isLocked.current = true
    setIsInvalid(!read(code))
    setTimeout(() => {
      unlock()
      setIsInvalid(false)
    }, 500)
  }
  return {scan, isInvalid, unlock}
}
