import {drawsDocuments} from '#/device/WebPage'
import {build} from '#build/build'

const {documentViewerURL, documentPagesURL} = build

/** An uploaded file has its token after its name. */
const isDocument = (address: string) =>
  !drawsDocuments && /\.pdf$/i.test(address.replace(/[?#].*$/, '')) && !address.startsWith(documentPagesURL)

const inViewer = (address: string) => `${documentViewerURL}?embedded=true&url=${encodeURIComponent(address)}`

export const firstPage = (address: string) => (isDocument(address) ? inViewer(address) : address)

/** An address without encryption, except on this machine. */
const isPlain = (address: string) => /^http:\/\/(?!127\.0\.0\.1[:/])/.test(address)

/** The address to load after the page has moved to `reported`: mostly the one that is loaded already. */
export function nextPage(loaded: string, reported: string) {
  if (reported.startsWith(documentViewerURL)) return loaded
  if (isDocument(reported)) return inViewer(reported)
  return isPlain(reported) ? reported.replace('http://', 'https://') : loaded
}
