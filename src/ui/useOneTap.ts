import {useRef} from 'react'

/** Two taps within this many ms count as one: some people double-tap everything. */
const soon = 400

/** Ignores the second tap of a double tap, which would repeat or undo the first one. */
export function useOneTap(act?: () => void) {
  const last = useRef(Number.NEGATIVE_INFINITY)
  return () => {
    const now = performance.now()
    const isSecond = now - last.current < soon
    last.current = now
    if (!isSecond) act?.()
  }
}
