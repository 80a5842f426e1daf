import {
  type CustomBlockRenderer,
  defaultHTMLElementModels,
  HTMLContentModel,
  RenderHTML,
  useContentWidth,
} from '@native-html/render'
import {createContext, use, useMemo, useState} from 'react'
import {ActivityIndicator, StyleSheet, View} from 'react-native'
import {EmbeddedPage} from '#/device/EmbeddedPage'
import {Glob} from '#/services/Glob'
import {Util} from '#/services/Util'
import {useTextColor} from '#/ui/background'
import {frameSize} from './frameSize'

const SetLoading = createContext<(isLoading: boolean) => void>(() => {})

/**
 * An iframe. Only its URL, title and size are taken from the HTML, so that the author's code can't run inside the app.
 */
const Frame: CustomBlockRenderer = ({tnode}) => {
  const {src = '', title = 'Embedded page', ...size} = tnode.attributes
  const maxWidth = useContentWidth()
  const setLoading = use(SetLoading)
  const url = src.replace(/^\/\//, 'https://')
  return /^https?:/i.test(url) ? (
    <EmbeddedPage url={url} title={title} style={frameSize(size, maxWidth)} onLoadingChange={setLoading} />
  ) : null
}

// These objects must have a stable identity: if one changes, the library renders everything again.
const renderers = {iframe: Frame}
const models = {iframe: defaultHTMLElementModels.iframe.extend({contentModel: HTMLContentModel.block})}
const renderersProps = {a: {onPress: (_: unknown, url: string) => Util.openURL(url)}}
const textProps = {selectable: true}
const width = 0.96 * Glob.get('dimensions').width

export function HTMLRenderer({code}: {code: string}) {
  const [isLoading, setIsLoading] = useState(false)
  const color = useTextColor()
  const source = useMemo(() => ({html: code}), [code])
  const baseStyle = useMemo(() => ({fontSize: 16, color}), [color])

  return (
    <View style={styles.piece}>
      <SetLoading value={setIsLoading}>
        <RenderHTML
          source={source}
          contentWidth={width}
          baseStyle={baseStyle}
          renderers={renderers}
          customHTMLElementModels={models}
          renderersProps={renderersProps}
          defaultTextProps={textProps}
        />
      </SetLoading>
      {isLoading ? (
        <View style={styles.loading}>
          <ActivityIndicator size="small" color="gray" accessibilityLabel="Loading" />
        </View>
      ) : null}
    </View>
  )
}

const styles = StyleSheet.create({
  // Clips content that is too wide, or it would cover its neighbours.
  piece: {width, maxWidth: '100%', overflow: 'hidden'},
  loading: {
    position: 'absolute',
    top: 5,
    right: 5,
    padding: 5,
    borderRadius: 20,
    backgroundColor: 'rgba(255, 255, 255, 0.8)',
    pointerEvents: 'none',
  },
})
