export type Screen = {key: string; name: string; params?: object}

/**
 * The screens that Forward opens again. The last one is the next to open. `belowKey` is the key of the screen below.
 */
export const closedScreens: (Screen & {belowKey?: string})[] = []

/** Keeps the Forward button from reopening closed screens. */
export const forgetClosedScreens = () => void closedScreens.splice(0)
