import type {StyleProp, ViewStyle} from 'react-native'
import {WebView} from 'react-native-webview'
import {build} from '#build/build'
import {contactLinkProps} from './contactLinkProps'

export type EmbeddedPageProps = {
  /** Only http and https are loaded. */
  url: string
  title: string
  onLoadingChange?: (isLoading: boolean) => void
  style?: StyleProp<ViewStyle>
}

/** A web page as part of a screen, such as a video player or a map. */
export const EmbeddedPage = ({url, title, onLoadingChange, style}: EmbeddedPageProps) => (
  <WebView<object>
    // These props make e-mail, phone and text message links work.
    {...contactLinkProps}
    // Some video players don't play without a `Referer` header, which names the website that embeds them.
    source={/^https?:\/\//i.test(url) ? {uri: url, headers: {Referer: build.webURL}} : {html: ''}}
    accessibilityLabel={title}
    allowsFullscreenVideo
    allowsInlineMediaPlayback
    // At full opacity, Android may crash when the screen around it goes away.
    style={[{opacity: 0.99}, style]}
    onLoadStart={() => onLoadingChange?.(true)}
    onLoadEnd={() => onLoadingChange?.(false)}
  />
)
