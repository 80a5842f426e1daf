const screens = new Map<string, () => void>()

/** The table of routes tells here how each screen's code is fetched before the screen opens. */
export const knowScreenCode = (route: string, prepare: () => void) => void screens.set(route, prepare)

/** Quietly: a screen that is opened without its code asks for it again. */
export const prepareScreen = (route = '') => screens.get(route)?.()
