/** Null on phones, which have no web page. */
export const pageAddress: string | null = null

export const askedApp: string | null = null
export const linkedCode: string | null = null
export function forgetAskedApp() {}

export const setURLQueryString = (_address: string) => {}
