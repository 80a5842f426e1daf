import {useEffect, useState} from 'react'
import {ActivityIndicator, Image, type ImageProps, StyleSheet, View} from 'react-native'
import type {MediaBlock} from '#/core/blocks'
import {Glob} from '#/services/Glob'
import {Icon} from '#/ui/icons/Icon'
import {lazyComponent} from '#/ui/lazyComponent'
import {ZoomPicture} from '#/ui/ZoomPicture'
import {useBlockContext} from '../blockContext'
import {useUploadOf} from '../files'
import {aspectRatios} from './aspectRatios'
import {mediaBox} from './mediaBox'
import {Video} from './Video'

type Props = {
  item: MediaBlock
  /** Also shows images that can't be loaded, as a placeholder. */
  isInEditor?: boolean
  dontAllowZoom?: boolean
}

const Uploading = lazyComponent(() => import('./Uploading'))

/** An image or a video, or the progress of its upload. */
export function MediaView({item, isInEditor, dontAllowZoom}: Props) {
  const {fillPlaceholders} = useBlockContext()
  const upload = useUploadOf(item)
  // Replaces placeholders in the URL, such as a column of the data feed's spreadsheet.
  const uri = upload?.url ?? fillPlaceholders(item[item.type])
  const aspectRatio = useAspectRatio(item.type === 'image' ? uri : '')
  const box = mediaBox(item, Glob.get('dimensions'), aspectRatio)

  if (upload && !upload.url && !upload.hasFailed) return <Uploading percent={upload.percent} style={box} />
  if (item.type === 'video') return <Video source={{uri}} autoPlay={item.autoPlay} loop={item.loop} />

  // Only images from the web are shown to members, not local files on a phone. In browsers, the URI of a local file
  // begins with "blob:http", so it is shown, too.
  const canBeLoaded = uri.includes('http') && !upload?.hasFailed
  if (!canBeLoaded && !isInEditor) return null
  return (
    <View style={[styles.box, isInEditor && !aspectRatio && styles.unknown]}>
      {uri ? (
        <Picture key={uri} uri={uri} style={[box, styles.picture, item.style]} dontAllowZoom={dontAllowZoom} />
      ) : (
        <View style={box} />
      )}
      {canBeLoaded || aspectRatio ? null : (
        <View style={styles.over}>
          <Icon icon="photos" size={40} color={Glob.get('vantiloColor')} />
        </View>
      )}
    </View>
  )
}

type PictureProps = {uri: string; style: ImageProps['style']; dontAllowZoom?: boolean}

function Picture({uri, style, dontAllowZoom}: PictureProps) {
  const [isLoading, setIsLoading] = useState(true)
  const ImageComponent = dontAllowZoom ? Image : ZoomPicture
  return (
    <>
      <ImageComponent
        source={{uri}}
        role="img"
        resizeMode="contain"
        accessibilityLabel="Picture"
        style={style}
        onLoad={() => setIsLoading(false)}
        onError={() => setIsLoading(false)}
      />
      {isLoading ? (
        <View style={styles.over}>
          <ActivityIndicator size="large" color="gray" accessibilityLabel="Loading" />
        </View>
      ) : null}
    </>
  )
}

/** The image's aspect ratio (width / height), or undefined until it is loaded. */
function useAspectRatio(uri: string) {
  // The value isn't read. Setting it renders the image again, with its size.
  const [, setMeasuredURI] = useState('')
  useEffect(() => {
    if (!uri || aspectRatios.has(uri)) return
    const onSize = (width: number, height: number) => {
      if (width && height) aspectRatios.set(uri, width / height)
      setMeasuredURI(uri)
    }
    Image.getSize(uri, onSize, () => {})
  }, [uri])
  return aspectRatios.get(uri)
}

const styles = StyleSheet.create({
  box: {maxWidth: '100%', alignSelf: 'center', marginVertical: 10},
  picture: {maxWidth: '100%'},
  unknown: {backgroundColor: '#d0d0f7'},
  over: {position: 'absolute', inset: 0, alignItems: 'center', justifyContent: 'center', pointerEvents: 'none'},
})
