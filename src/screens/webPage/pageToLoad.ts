import {canShowDocuments} from '#/device/WebPage'
import {build} from '#build/build'

const {documentViewerURL, documentPagesURL} = build

/**
 * Whether this is a PDF that the device can't display.
 * - The query is ignored, since the URLs of uploaded files end with a token.
 * - URLs that begin with `documentPagesURL` may end in ".pdf", but they are web pages that display the document.
 */
const needsViewer = (url: string) =>
  !canShowDocuments && /\.pdf$/i.test(url.replace(/[?#].*$/, '')) && !url.startsWith(documentPagesURL)

const inViewer = (url: string) => `${documentViewerURL}?embedded=true&url=${encodeURIComponent(url)}`

/** The URL to load when a page is opened. */
export const initialURLToLoad = (url: string) => (needsViewer(url) ? inViewer(url) : url)

/** Whether this page is loaded without encryption. Pages on this device don't need it. */
const isUnencrypted = (url: string) => /^http:\/\/(?!127\.0\.0\.1[:/])/.test(url)

/**
 * The URL that a web view should load after the user has navigated from `loadedURL` to `newURL` there. This is still
 * `loadedURL`, so that nothing is loaded again. Exceptions are pages that need the document viewer or an encrypted URL.
 */
export function nextURLToLoad(loadedURL: string, newURL: string) {
  if (newURL.startsWith(documentViewerURL)) return loadedURL
  if (needsViewer(newURL)) return inViewer(newURL)
  return isUnencrypted(newURL) ? newURL.replace('http://', 'https://') : loadedURL
}
