import {useLayoutEffect, useRef} from 'react'
import {restoreFocus} from './focus.web'
import {isTextField} from './keyboard.web'

type ScreenPosition = {scrollTop: number; focus: Element | null}

/**
 * Restores the focus and the page's scroll position when the user returns to a screen. A new screen starts at the top.
 * (The page itself scrolls only in low windows.) `keys` identify the open screens, from bottom to top.
 */
export function useRestoreScrollAndFocus(keys: string[]) {
  const positions = useRef(new Map<string, ScreenPosition>())
  const topKey = keys.at(-1) ?? ''
  const previousTopKey = useRef(topKey)
  useLayoutEffect(() => {
    if (topKey === previousTopKey.current) return
    const page = document.documentElement
    const {activeElement} = document
    // Don't restore the focus of a text field, since that would open a phone's keyboard.
    const focus = isTextField(activeElement) ? null : activeElement
    positions.current.set(previousTopKey.current, {scrollTop: page.scrollTop, focus})
    for (const key of positions.current.keys()) if (!keys.includes(key)) positions.current.delete(key)

    const position = positions.current.get(topKey)
    page.scrollTop = position?.scrollTop ?? 0
    restoreFocus(position?.focus)
    previousTopKey.current = topKey
  })
}
