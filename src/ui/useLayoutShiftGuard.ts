import {useLayoutEffect, useRef} from 'react'

/** How long people need to react when rows move, in ms. */
const reaction = 500

/**
 * Guards lists whose rows appear or disappear while the user taps. Returns a function that creates press handlers.
 * These ignore taps right after the rows have moved, since the tap was meant for the row that was there before. `rows`
 * must change whenever the rows move.
 */
export function useLayoutShiftGuard(rows: string | number) {
  const last = useRef(rows)
  const movedAt = useRef(Number.NEGATIVE_INFINITY)
  useLayoutEffect(() => {
    // The first rows don't replace any others.
    if (last.current && last.current !== rows) movedAt.current = performance.now()
    last.current = rows
  }, [rows])
  return (act: () => void) => () => {
    if (performance.now() - movedAt.current > reaction) act()
  }
}
