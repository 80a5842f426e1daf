import {useLayoutEffect, useRef} from 'react'
import {restoreFocus} from './focus.web'
import {isTextField} from './keyboard.web'

type Place = {scrollTop: number; focus: Element | null}

/**
 * Restores the focus and the page's scroll position when the user returns to a screen. A new screen starts at the top.
 * (The page itself scrolls only in low windows.) `keys` identify the open screens, from bottom to top.
 */
export function useScrollRestoration(keys: string[]) {
  const places = useRef(new Map<string, Place>())
  const top = keys.at(-1) ?? ''
  const shown = useRef(top)
  useLayoutEffect(() => {
    if (top === shown.current) return
    const page = document.documentElement
    const {activeElement} = document
    // Don't restore the focus of a text field, since that would open a phone's keyboard.
    const focus = isTextField(activeElement) ? null : activeElement
    places.current.set(shown.current, {scrollTop: page.scrollTop, focus})
    for (const key of places.current.keys()) if (!keys.includes(key)) places.current.delete(key)

    const place = places.current.get(top)
    page.scrollTop = place?.scrollTop ?? 0
    restoreFocus(place?.focus)
    shown.current = top
  })
}
