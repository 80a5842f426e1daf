import {useEffect} from 'react'

/** Belongs inside what covers a screen: once that has gone, the focus is where it was before. */
export function useFocusReturn() {
  useEffect(() => {
    const before = document.activeElement
    return () => {
      if (before instanceof HTMLElement) before.focus({preventScroll: true})
    }
  }, [])
}
