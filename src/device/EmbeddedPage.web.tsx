import {useEffect} from 'react'
import {View} from 'react-native'
import type {EmbeddedPageProps} from './EmbeddedPage'

/** What a page may do inside its frame: everything but lead ours to another address. */
export const framePermissions =
  'allow-scripts allow-forms allow-popups allow-popups-to-escape-sandbox allow-presentation'

/** A page from our own host is treated as a foreign one, or it could reach our page. */
const sandboxFor = (url: string) =>
  new URL(url).origin === location.origin ? framePermissions : `${framePermissions} allow-same-origin`

export function EmbeddedPage({url, title, onLoadingChange, style}: EmbeddedPageProps) {
  const address = /^https?:\/\//i.test(url) && URL.canParse(url) ? url : undefined

  // biome-ignore lint/correctness/useExhaustiveDependencies: each address is loaded once, whoever listens.
  useEffect(() => {
    if (address) onLoadingChange?.(true)
  }, [address])

  return (
    <View style={style}>
      {address ? (
        <iframe
          title={title}
          src={address}
          sandbox={sandboxFor(address)}
          allow="autoplay; fullscreen; picture-in-picture; encrypted-media"
          allowFullScreen
          style={{width: '100%', height: '100%', border: 0}}
          onLoad={() => onLoadingChange?.(false)}
        />
      ) : null}
    </View>
  )
}
