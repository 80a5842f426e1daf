const screens = new Map<string, () => void>()

/** The route table registers here how to preload the code of each screen. */
export const registerPreload = (route: string, preload: () => void) => void screens.set(route, preload)

/** Preloads the code of a screen that may open next. If that fails, the screen loads it when it opens. */
export const preloadScreen = (route = '') => screens.get(route)?.()
