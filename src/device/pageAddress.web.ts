/** The server of a finished page is also its backend; a reloading page comes from the bundler. */
export const pageAddress: string | null = __DEV__ ? null : location.origin

const asked = new URLSearchParams(location.search).get('app')

/** The app that the page was opened for, for example by the link in an invitation. */
export const askedApp = asked && /^[\w-]+$/.test(asked) ? asked : null

/** The code in the link of an invitation. It stands behind the #, so that no server hears of it. */
export const linkedCode = new URLSearchParams(location.hash.slice(1)).get('invitation')

/** Called when the member has come in: from now on the page opens their last app. */
export function forgetAskedApp() {
  if (!askedApp) return
  // The rest may name a screen of the app.
  const rest = new URLSearchParams(location.search)
  rest.delete('app')
  setURLQueryString(`${location.pathname}${rest.size ? `?${rest}` : ''}`)
}

/** Shows another address of this site, and stays on the page. */
export const setURLQueryString = (address: string) => history.replaceState(history.state, '', address)
