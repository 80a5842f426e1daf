import {useLayoutEffect, useRef} from 'react'

/**
 * In a low window the page itself scrolls, and all screens with it: a new one begins at its top, and whoever goes back is
 * where they were. `keys` name the screens in order.
 */
export function usePagePlace(keys: string[]) {
  const left = useRef(new Map<string, number>())
  const shown = useRef(keys)
  useLayoutEffect(() => {
    const before = shown.current
    const [top = '', topBefore = ''] = [keys.at(-1), before.at(-1)]
    if (top === topBefore) return
    shown.current = keys
    const page = document.documentElement
    left.current.set(topBefore, page.scrollTop)
    page.scrollTop = before.includes(top) ? (left.current.get(top) ?? 0) : 0
  })
}
