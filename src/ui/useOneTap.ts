import {useRef} from 'react'

/** Two taps so soon after each other are one, by somebody who taps everything twice. */
const soon = 400

/** Ignores the second half of a double tap, which would repeat or undo the first. */
export function useOneTap(act?: () => void) {
  const last = useRef(Number.NEGATIVE_INFINITY)
  return () => {
    const now = performance.now()
    const isSecond = now - last.current < soon
    last.current = now
    if (!isSecond) act?.()
  }
}
