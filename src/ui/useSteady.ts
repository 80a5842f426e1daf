import {useCallback, useLayoutEffect, useRef} from 'react'

/** The same function at each drawing, for what keeps it: it does what the newest `act` does. */
export function useSteady<Given extends unknown[], Result>(act: (...given: Given) => Result) {
  const newest = useRef(act)
  useLayoutEffect(() => {
    newest.current = act
  })
  return useCallback((...given: Given) => newest.current(...given), [])
}
