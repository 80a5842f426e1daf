import {openExternalURL, openExternalURLWhenKnown} from '#/device/openExternalURL'

const allowedSchemes = /^(https?|mailto|tel|sms):/i

/** Opens a web, mail or phone link. Ignores all other schemes, since users write these URLs. */
export function openURL(url: string) {
  if (allowedSchemes.test(url.trim())) openExternalURL(url.trim())
}

/**
 * Opens a web page whose URL is still being requested. Call this in `onPress` before any `await`, since browsers allow
 * new tabs only right after a click. Rejects if the request fails.
 */
export const openURLWhenKnown = (request: Promise<string>) =>
  openExternalURLWhenKnown(
    request.then(url => {
      if (!/^https?:/i.test(url)) throw new Error(`No page to open: ${url}`)
      return url
    }),
  )
