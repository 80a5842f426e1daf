import type {WebViewProps} from 'react-native-webview'
import {openAddress} from './openAddress'

/**
 * Lets links of a web page write a mail, call or text somebody. By itself the page asks first whether an app takes them,
 * and Android doesn't say.
 */
export const phoneLinks: Pick<WebViewProps, 'originWhitelist' | 'onShouldStartLoadWithRequest'> = {
  originWhitelist: ['http://*', 'https://*', 'mailto:*', 'tel:*', 'sms:*'],
  onShouldStartLoadWithRequest({url}) {
    const isPage = !/^(mailto|tel|sms):/i.test(url)
    if (!isPage) openAddress(url)
    return isPage
  },
}
