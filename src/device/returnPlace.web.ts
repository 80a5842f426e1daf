import {useLayoutEffect, useRef} from 'react'
import {giveBack} from './focus.web'
import {isTextField} from './keyboard.web'

type Place = {scrollTop: number; focus: Element | null}

/**
 * Whoever goes back to a screen finds the focus where they left it, and the page too, which itself scrolls in a low window.
 * A new screen begins at the top. `keys` name the screens in order.
 */
export function useReturnPlace(keys: string[]) {
  const places = useRef(new Map<string, Place>())
  const top = keys.at(-1) ?? ''
  const shown = useRef(top)
  useLayoutEffect(() => {
    if (top === shown.current) return
    const page = document.documentElement
    const {activeElement} = document
    // A text field would bring up a phone's keyboard.
    const focus = isTextField(activeElement) ? null : activeElement
    places.current.set(shown.current, {scrollTop: page.scrollTop, focus})
    for (const key of places.current.keys()) if (!keys.includes(key)) places.current.delete(key)

    const place = places.current.get(top)
    page.scrollTop = place?.scrollTop ?? 0
    giveBack(place?.focus)
    shown.current = top
  })
}
