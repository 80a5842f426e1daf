/** A phone was served by nobody. */
export const pageAddress: string | null = null

/** Nor does it show an address. */
export const setURLQueryString = (_address: string) => {}
