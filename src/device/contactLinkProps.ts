import type {WebViewProps} from 'react-native-webview'
import {openExternalURL} from './openExternalURL'

/**
 * Makes mail, phone and text message links work in a `WebView`. By default, it first checks whether an app can open
 * them, which Android doesn't report.
 */
export const contactLinkProps: Pick<WebViewProps, 'originWhitelist' | 'onShouldStartLoadWithRequest'> = {
  originWhitelist: ['http://*', 'https://*', 'mailto:*', 'tel:*', 'sms:*'],
  onShouldStartLoadWithRequest({url}) {
    const isPage = !/^(mailto|tel|sms):/i.test(url)
    if (!isPage) openExternalURL(url)
    return isPage
  },
}
