const screens = new Map<string, () => void>()

/** The route table registers here how to preload the code of each screen. */
export const knowScreenCode = (route: string, prepare: () => void) => void screens.set(route, prepare)

/** Preloads the code of a screen that may open next. If that fails, the screen loads it when it opens. */
export const prepareScreen = (route = '') => screens.get(route)?.()
