/**
 * Origin of the page. If the build uses no hosted project, the page's server is also the backend. Null in development,
 * where the bundler serves the page.
 */
export const pageOrigin: string | null = __DEV__ ? null : location.origin

const appParameter = new URLSearchParams(location.search).get('app')

/** Id of the app in the page's URL, for example from the link in an invitation. */
export const linkedAppID = appParameter && /^[\w-]+$/.test(appParameter) ? appParameter : null

/** The code in an invitation link. It is in the URL's fragment, which browsers don't send to servers. */
export const linkedCode = new URLSearchParams(location.hash.slice(1)).get('invitation')

/** Removes the app's id from the URL once the member is in the app. Then a reload opens the member's last app. */
export function removeAppIDFromURL() {
  if (!linkedAppID) return
  // Keep the other parameters, which may contain a screen of the app.
  const rest = new URLSearchParams(location.search)
  rest.delete('app')
  replacePageURL(`${location.pathname}${rest.size ? `?${rest}` : ''}`)
}

/** Changes the URL in the address bar without loading a page. */
export const replacePageURL = (url: string) => history.replaceState(history.state, '', url)
