import {Image, StyleSheet, View} from 'react-native'
import {palette} from '#/ui/palette'
import {useRead} from '#/ui/reading'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {pageSummary} from './pageSummary'

export type LinkPreviewProps = {url: string; onPress: () => void}

type Summary = ReturnType<typeof pageSummary>

/** Summaries by URL, so that each page is requested only once. */
const cache = new Map<string, Promise<Summary | null>>()

async function readPage(url: string) {
  const response = await fetch(url, {headers: {Accept: 'text/html'}})
  const isPage = response.ok && response.headers.get('Content-Type')?.includes('html')
  return isPage ? pageSummary(await response.text()) : null
}

function summaryOf(url: string) {
  const summary = cache.get(url) ?? readPage(url).catch(() => null)
  cache.set(url, summary)
  return summary
}

/** Preview of the page behind a link in a message. Renders nothing if the page can't be read or has no title. */
export function LinkPreview({url, onPress}: LinkPreviewProps) {
  const {value} = useRead(() => summaryOf(url), [url])
  if (!value?.title) return null
  const {title, description, image} = value
  return (
    <Touchable style={styles.card} onPress={onPress}>
      {image?.startsWith('https://') ? <Image source={{uri: image}} alt="" style={styles.picture} /> : null}
      <View style={styles.texts}>
        <Text numberOfLines={2} style={styles.title}>
          {title}
        </Text>
        {description ? (
          <Text numberOfLines={3} style={styles.description}>
            {description}
          </Text>
        ) : null}
      </View>
    </Touchable>
  )
}

const styles = StyleSheet.create({
  card: {width: 240, margin: 10, marginTop: 0, borderRadius: 12, overflow: 'hidden', backgroundColor: 'white'},
  picture: {width: '100%', height: 120},
  texts: {padding: 10, gap: 4},
  title: {fontSize: 14, fontWeight: 'bold', color: palette.textPrimary},
  description: {fontSize: 12, color: palette.textMuted},
})
