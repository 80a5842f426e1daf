import {useLayoutEffect, useRef} from 'react'

/** How long a finger takes to react to rows that move, in ms. */
const reaction = 500

/**
 * For lists whose rows leave or arrive under a finger. Gives what makes press handlers: these do nothing right after the
 * rows have moved, when the touch was meant for the one that stood there before. `rows` changes whenever they move.
 */
export function useSteadyRows(rows: string | number) {
  const last = useRef(rows)
  const movedAt = useRef(Number.NEGATIVE_INFINITY)
  useLayoutEffect(() => {
    // The first rows don't replace others.
    if (last.current && last.current !== rows) movedAt.current = performance.now()
    last.current = rows
  }, [rows])
  return (act: () => void) => () => {
    if (performance.now() - movedAt.current > reaction) act()
  }
}
