import {createContext, use, useEffect} from 'react'

/** Whether what is drawn here scrolls with a screen's body. */
export const ScrollsAway = createContext(false)

/** Reports to developers when a floating element stands in a body that scrolls. */
export function useFloating(name: string) {
  const scrollsAway = use(ScrollsAway)
  useEffect(() => {
    if (scrollsAway) console.error(`${name} scrolls away with the body: give it to the screen's frame as its footer.`)
  }, [scrollsAway, name])
}
