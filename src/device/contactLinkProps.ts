import type {WebViewProps} from 'react-native-webview'
import {openExternalURL} from './openExternalURL'

/**
 * Makes e-mail, phone and text message links work in a `WebView`. By default, a `WebView` opens them only if
 * `Linking.canOpenURL` finds an app for them. Android reports none, unless the manifest lists these kinds of links.
 */
export const contactLinkProps: Pick<WebViewProps, 'originWhitelist' | 'onShouldStartLoadWithRequest'> = {
  originWhitelist: ['http://*', 'https://*', 'mailto:*', 'tel:*', 'sms:*'],
  onShouldStartLoadWithRequest({url}) {
    const isPage = !/^(mailto|tel|sms):/i.test(url)
    if (!isPage) openExternalURL(url)
    return isPage
  },
}
