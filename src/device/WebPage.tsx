import {type Ref, useImperativeHandle, useRef} from 'react'
import {type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native'
import {WebView} from 'react-native-webview'
import {contactLinkProps} from './contactLinkProps'
import {resolveExampleURL} from './exampleURL'

export type WebPageProps = {
  url: string
  /** Sends a phone browser's user agent, which some pages require. */
  hasPhoneUserAgent?: boolean
  onLoadingChange?: (loading: boolean) => void
  onNavigate?: (page: {url: string; canGoBack: boolean; canGoForward: boolean}) => void
  style?: StyleProp<ViewStyle>
  ref?: Ref<WebPageHandle>
}

export type WebPageHandle = {goBack: () => void; goForward: () => void}

const phoneUserAgent =
  'Mozilla/5.0 (iPhone; CPU iPhone OS 15_0 like Mac OS X) AppleWebKit/605.1.15 (KHTML, like Gecko) CriOS/95.0.4638.50 Mobile/15E148 Safari/604.1'

/** Whether this component can show documents such as PDFs without a separate viewer. */
export const canShowDocuments = false
/** Whether `onNavigate` is also called when the user opens a link on the page. */
export const canReportNavigation = true

/** Whether the page can only be shown outside the app. */
export const mustOpenExternally = (_url: string) => false

/** A web page inside the app. */
export function WebPage({url, hasPhoneUserAgent, onLoadingChange, onNavigate, style, ref}: WebPageProps) {
  const view = useRef<WebView<object>>(null)
  useImperativeHandle(ref, () => ({
    goBack: () => view.current?.goBack(),
    goForward: () => view.current?.goForward(),
  }))
  return (
    <View style={style}>
      <WebView<object>
        // These props make e-mail, phone and text message links work.
        {...contactLinkProps}
        ref={view}
        // With the local backend, links to example.org lead to a placeholder page.
        source={{uri: /^https?:\/\//i.test(url) ? resolveExampleURL(url) : 'about:blank'}}
        userAgent={hasPhoneUserAgent ? phoneUserAgent : undefined}
        style={{backgroundColor: StyleSheet.flatten(style)?.backgroundColor}}
        onLoadStart={() => onLoadingChange?.(true)}
        onLoadEnd={() => onLoadingChange?.(false)}
        onNavigationStateChange={onNavigate}
      />
    </View>
  )
}
