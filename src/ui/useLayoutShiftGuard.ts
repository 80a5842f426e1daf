import {useLayoutEffect, useRef} from 'react'

/** How long people need to react when rows move, in ms. */
const reactionTime = 500

/**
 * Guards lists whose rows appear or disappear while the user taps. Returns a function that creates press handlers.
 * These ignore taps right after the rows have moved, since the tap was meant for the row that was there before. `rows`
 * must change whenever the rows move.
 */
export function useLayoutShiftGuard(rows: string | number) {
  const previousRows = useRef(rows)
  const movedAt = useRef(Number.NEGATIVE_INFINITY)
  useLayoutEffect(() => {
    // Not for the first rows, since they don't replace any others.
    if (previousRows.current && previousRows.current !== rows) movedAt.current = performance.now()
    previousRows.current = rows
  }, [rows])
  return (onPress: () => void) => () => {
    if (performance.now() - movedAt.current > reactionTime) onPress()
  }
}
