import {useEffect} from 'react'
import {View} from 'react-native'
import type {EmbeddedPageProps} from './EmbeddedPage'

/**
 * Sandbox permissions of embedded pages. `allow-top-navigation` is missing, since an embedded page must not replace our
 * own page with another URL.
 */
export const sandboxPermissions =
  'allow-scripts allow-forms allow-popups allow-popups-to-escape-sandbox allow-presentation'

/** Pages from our own origin don't get `allow-same-origin`, or they could access our page. */
const sandboxFor = (url: string) =>
  new URL(url).origin === location.origin ? sandboxPermissions : `${sandboxPermissions} allow-same-origin`

export function EmbeddedPage({url, title, onLoadingChange, style}: EmbeddedPageProps) {
  const link = /^https?:\/\//i.test(url) && URL.canParse(url) ? url : undefined

  // biome-ignore lint/correctness/useExhaustiveDependencies: each URL is loaded once, even if the callback changes.
  useEffect(() => {
    if (link) onLoadingChange?.(true)
  }, [link])

  return (
    <View style={style}>
      {link ? (
        <iframe
          title={title}
          src={link}
          sandbox={sandboxFor(link)}
          allow="autoplay; fullscreen; picture-in-picture; encrypted-media"
          allowFullScreen
          style={{width: '100%', height: '100%', border: 0}}
          onLoad={() => onLoadingChange?.(false)}
        />
      ) : null}
    </View>
  )
}
