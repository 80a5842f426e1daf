import {useRef} from 'react'

/** Two taps within this many ms count as one: some people double-tap everything. */
const doubleTapTime = 400

/** Ignores the second tap of a double tap, which would repeat or undo the first one. */
export function useDoubleTapGuard(action?: () => void) {
  const lastTapAt = useRef(Number.NEGATIVE_INFINITY)
  return () => {
    const now = performance.now()
    const isDoubleTap = now - lastTapAt.current < doubleTapTime
    lastTapAt.current = now
    if (!isDoubleTap) action?.()
  }
}
