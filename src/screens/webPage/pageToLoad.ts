import {drawsDocuments} from '#/device/WebPage'
import {build} from '#build/build'

const {documentViewerURL, documentPagesURL} = build

/** An uploaded file has its token after its name. */
const isDocument = (address: string) =>
  !drawsDocuments && /\.pdf$/i.test(address.replace(/[?#].*$/, '')) && !address.startsWith(documentPagesURL)

const inViewer = (address: string) => `${documentViewerURL}?embedded=true&url=${encodeURIComponent(address)}`

export const firstPage = (address: string) => (isDocument(address) ? inViewer(address) : address)

/** Everywhere but on this very machine, pages are asked for under protection. */
const isPlain = (address: string) => /^http:\/\/(?!127\.0\.0\.1[:/])/.test(address)

/** What to load after the page told where it is: mostly nothing new. */
export function nextPage(loaded: string, reported: string) {
  if (reported.startsWith(documentViewerURL)) return loaded
  if (isDocument(reported)) return inViewer(reported)
  return isPlain(reported) ? reported.replace('http://', 'https://') : loaded
}
