import {createContext, use, useEffect} from 'react'

/** Tells components whether they are inside the scrolling body of a screen. */
export const ScrollingBodyContext = createContext(false)

/** Warns developers if a floating element is rendered inside a scrolling body. */
export function useWarnIfInScrollingBody(name: string) {
  const scrollsAway = use(ScrollingBodyContext)
  useEffect(() => {
    if (scrollsAway) console.error(`${name} scrolls away with the body: give it to the screen's frame as its footer.`)
  }, [scrollsAway, name])
}
