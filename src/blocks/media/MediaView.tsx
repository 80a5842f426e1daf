import {useEffect, useState} from 'react'
import {ActivityIndicator, Image, type ImageProps, StyleSheet, View} from 'react-native'
import type {MediaBlock} from '#/core/blocks'
import {Glob} from '#/services/Glob'
import {Icon} from '#/ui/icons/Icon'
import {lazyComponent} from '#/ui/lazyComponent'
import {ZoomPicture} from '#/ui/ZoomPicture'
import {useBlockContext} from '../blockContext'
import {useFileOf} from '../files'
import {aspectRatios} from './aspectRatios'
import {mediaBox} from './mediaBox'
import {Video} from './Video'

type Props = {
  item: MediaBlock
  /** Also shows a placeholder for a missing image. */
  isEdited?: boolean
  dontAllowZoom?: boolean
}

const Uploading = lazyComponent(() => import('./Uploading'))

/** An image or a video, or the progress of its upload. */
export function MediaView({item, isEdited, dontAllowZoom}: Props) {
  const {fill} = useBlockContext()
  const upload = useFileOf(item)
  const uri = upload?.url ?? fill(item[item.type])
  const proportion = useProportion(item.type === 'image' ? uri : '')
  const box = mediaBox(item, Glob.get('dimensions'), proportion)

  if (upload && !upload.url && !upload.hasFailed) return <Uploading percent={upload.percent} style={box} />
  if (item.type === 'video') return <Video source={{uri}} autoPlay={item.autoPlay} loop={item.loop} />

  // False for the URI of a local file on a phone. In browsers, such URIs begin with "blob:http", and are shown.
  const isUsable = uri.includes('http') && !upload?.hasFailed
  if (!isUsable && !isEdited) return null
  return (
    <View style={[styles.box, isEdited && !proportion && styles.unknown]}>
      {uri ? (
        <Picture key={uri} uri={uri} style={[box, styles.picture, item.style]} isPlain={dontAllowZoom} />
      ) : (
        <View style={box} />
      )}
      {isUsable || proportion ? null : (
        <View style={styles.over}>
          <Icon icon="photos" size={40} color={Glob.get('vantiloColor')} />
        </View>
      )}
    </View>
  )
}

type PictureProps = {uri: string; style: ImageProps['style']; isPlain?: boolean}

function Picture({uri, style, isPlain}: PictureProps) {
  const [isLoading, setIsLoading] = useState(true)
  const Drawn = isPlain ? Image : ZoomPicture
  return (
    <>
      <Drawn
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

/** The image's aspect ratio (width / height), once it is known. */
function useProportion(uri: string) {
  const [, setMeasured] = useState('')
  useEffect(() => {
    if (!uri || aspectRatios.has(uri)) return
    const keep = (width: number, height: number) => {
      if (width && height) aspectRatios.set(uri, width / height)
      setMeasured(uri)
    }
    Image.getSize(uri, keep, () => {})
  }, [uri])
  return aspectRatios.get(uri)
}

const styles = StyleSheet.create({
  box: {maxWidth: '100%', alignSelf: 'center', marginVertical: 10},
  picture: {maxWidth: '100%'},
  unknown: {backgroundColor: '#d0d0f7'},
  over: {position: 'absolute', inset: 0, alignItems: 'center', justifyContent: 'center', pointerEvents: 'none'},
})
