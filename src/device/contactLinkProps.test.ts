import {Linking} from 'react-native'
import {createOnShouldStartLoadWithRequest} from 'react-native-webview/lib/WebViewShared'
import {contactLinkProps} from './contactLinkProps'

test("mail and phone links in a web page open, even if Android doesn't report an app for them", () => {
  jest.spyOn(Linking, 'canOpenURL').mockResolvedValue(false)
  const opened = jest.spyOn(Linking, 'openURL').mockResolvedValue()
  const loaded = jest.fn()
  const {originWhitelist = [], onShouldStartLoadWithRequest} = contactLinkProps
  // The function that a `WebView` calls when the user follows a link.
  const follow = createOnShouldStartLoadWithRequest(
    (isLoaded, url) => isLoaded && loaded(url),
    originWhitelist,
    onShouldStartLoadWithRequest,
  )
  const [page, ...others] = ['https://example.org/', 'mailto:office@example.org', 'tel:5550100', 'sms:5550100']
  for (const url of [page, ...others]) follow({nativeEvent: {url, lockIdentifier: 1}} as never)
  expect(loaded.mock.calls).toEqual([[page]])
  expect(opened.mock.calls).toEqual(others.map(url => [url]))
})
