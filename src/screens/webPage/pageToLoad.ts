import {drawsDocuments} from '#/device/WebPage'
import {build} from '#build/build'

const {documentViewerURL, documentPagesURL} = build

/** Ignores the query, since the URLs of uploaded files end with a token. */
const isDocument = (url: string) =>
  !drawsDocuments && /\.pdf$/i.test(url.replace(/[?#].*$/, '')) && !url.startsWith(documentPagesURL)

const inViewer = (url: string) => `${documentViewerURL}?embedded=true&url=${encodeURIComponent(url)}`

export const firstPage = (url: string) => (isDocument(url) ? inViewer(url) : url)

/** A URL without encryption, except on this device. */
const isPlain = (url: string) => /^http:\/\/(?!127\.0\.0\.1[:/])/.test(url)

/** The URL to load after the page has navigated to `reported`. Usually, it is the one that is already loaded. */
export function nextPage(loaded: string, reported: string) {
  if (reported.startsWith(documentViewerURL)) return loaded
  if (isDocument(reported)) return inViewer(reported)
  return isPlain(reported) ? reported.replace('http://', 'https://') : loaded
}
