import {useCallback, useLayoutEffect, useRef} from 'react'

/** A callback with a stable identity that always calls the latest `act`. */
export function useStableCallback<Given extends unknown[], Result>(act: (...given: Given) => Result) {
  const newest = useRef(act)
  useLayoutEffect(() => {
    newest.current = act
  })
  return useCallback((...given: Given) => newest.current(...given), [])
}
