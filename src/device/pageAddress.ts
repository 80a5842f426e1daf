/** A phone was served by nobody. */
export const pageAddress: string | null = null

export const askedApp: string | null = null
export const linkedCode: string | null = null
export function forgetAskedApp() {}

/** Nor does it show an address. */
export const setURLQueryString = (_address: string) => {}
