/** The server of a finished page is also its backend; a reloading page comes from the bundler. */
export const pageAddress: string | null = __DEV__ ? null : location.origin

/** Shows another address of this site, and stays on the page. */
export const setURLQueryString = (address: string) => history.replaceState(history.state, '', address)
