import {type CSSProperties, useEffect, useImperativeHandle, useState} from 'react'
import {Text, View} from 'react-native'
import {build} from '#build/build'
import {removeIframeHistory} from './browserHistory.web'
import {sandboxPermissions} from './EmbeddedPage.web'
import {resolveExampleURL} from './exampleURL'
import {pageOrigin} from './pageURL'
import type {WebPageProps} from './WebPage'

export const canShowDocuments = true
export const canReportNavigation = false

const {hosted, localURL} = build.backend
const fileStoreURL = hosted
  ? `https://firebasestorage.googleapis.com/v0/b/${hosted.storageBucket}/o/`
  : `${pageOrigin ?? localURL}/v0/b/`
const isDocument = (url: string) => URL.canParse(url) && /\.pdf$/i.test(new URL(url).pathname)
/** A .pdf file in our own file store is always a document. */
const isUploaded = (url: string) => isDocument(url) && new URL(url).href.startsWith(fileStoreURL)

/**
 * Whether the URL can't be embedded. Browsers don't show PDFs in a sandbox, and a URL of another site that ends in .pdf
 * may still be a web page, which needs the sandbox.
 */
export const mustOpenExternally = (url: string) => isDocument(url) && !isUploaded(url)

/**
 * A web page inside the app. Always offers a link to open the page in a new tab, since pages can refuse to be embedded
 * and the browser doesn't report that. The browser also doesn't report which links the user opens on the page.
 */
export function WebPage({url, onLoadingChange, onNavigate, style, ref}: WebPageProps) {
  const link = /^https?:\/\//i.test(url) ? url : undefined
  // With the local backend, links to example.org lead to a placeholder page.
  const pageURL = link && resolveExampleURL(link)
  useImperativeHandle(ref, () => ({goBack() {}, goForward() {}}))

  const [loadedURL, setLoadedURL] = useState<string>()
  const handleLoad = () => {
    setLoadedURL(link)
    onLoadingChange?.(false)
    if (link) onNavigate?.({url: link, canGoBack: false, canGoForward: false})
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: each URL is loaded once, even if the callback changes.
  useEffect(() => {
    // Safari has no load event for documents. Browsers show the progress of documents themselves.
    if (link && isDocument(link)) handleLoad()
    else if (link) onLoadingChange?.(true)
  }, [link])

  // Runs when this page closes. Otherwise, Back would still step through the links that the user opened on it.
  useEffect(() => removeIframeHistory, [])

  return (
    <View style={style}>
      {link ? (
        <a href={pageURL} target="_blank" rel="noreferrer" style={styles.link}>
          <Text style={{color: 'inherit'}}>Page not showing? Open it in a new tab</Text>
        </a>
      ) : null}
      <iframe
        title="Web page"
        src={pageURL}
        // - Uploaded PDFs get no sandbox, since browsers don't show PDFs in one.
        // - All other pages get `allow-same-origin`, since a link may open this app itself, which needs its storage.
        //   Uploaded web pages can't misuse that permission: the local backend prevents them from running scripts, and
        //   hosted files have another origin.
        sandbox={isUploaded(url) ? undefined : `${sandboxPermissions} allow-same-origin allow-downloads`}
        // Pages without a background of their own expect a white one.
        style={{...styles.page, background: loadedURL === link ? 'white' : undefined}}
        onLoad={handleLoad}
      />
    </View>
  )
}

const styles = {
  page: {flex: 1, minHeight: 0, width: '100%', border: 0},
  link: {padding: 10, background: '#f8f8f8', color: '#5D5D5C', textAlign: 'center'},
} satisfies Record<string, CSSProperties>
