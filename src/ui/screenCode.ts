const screens = new Map<string, () => void>()

/** The table of routes tells here how each screen's code is fetched before the screen opens. */
export const knowScreenCode = (route: string, prepare: () => void) => void screens.set(route, prepare)

/** Fetches the code of a screen that may open next. After a failure the screen fetches it again when it opens. */
export const prepareScreen = (route = '') => screens.get(route)?.()
