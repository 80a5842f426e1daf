/** The page's origin and the parameters in its URL. Always null on phones, which have no web page. */
export const pageOrigin: string | null = null

export const linkedApp: string | null = null
export const linkedCode: string | null = null
export function clearLinkedApp() {}

export const setURLQueryString = (_url: string) => {}
