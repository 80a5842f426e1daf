// In browsers, these read and change the URL of the page. Phones have no page, so the values are null there, and the
// functions do nothing.

export const pageOrigin: string | null = null

/** Id of the app in the page's URL, for example from the link in an invitation. */
export const linkedAppID: string | null = null
/** The code in an invitation link. */
export const linkedCode: string | null = null
/** Removes the app's id from the URL. */
export function removeAppIDFromURL() {}

/** Changes the URL in the address bar without loading a page. */
export const replacePageURL = (_url: string) => {}
