import {createContext, use, useEffect} from 'react'

/** Whether what is drawn here scrolls with a screen's body. */
export const ScrollsAway = createContext(false)

/** For what floats over a screen: it tells whoever builds the screen when it was put where it can't. */
export function useFloating(name: string) {
  const scrollsAway = use(ScrollsAway)
  useEffect(() => {
    if (scrollsAway) console.error(`${name} scrolls away with the body: give it to the screen's frame as its footer.`)
  }, [scrollsAway, name])
}
