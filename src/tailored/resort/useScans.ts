import {useRef, useState} from 'react'

/**
 * The camera tells of a code again and again while it is in view: one is read every half second. `read` says whether the
 * code means something, and is missing while none can be read.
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
