import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {videoOf} from '#/core/videoLinks'
import {EmbeddedPage} from '#/device/EmbeddedPage'
import {VideoFile} from '#/device/VideoFile'
import {Glob} from '#/services/Glob'
import {Text} from '#/ui/Text'
import {build} from '#build/build'
import {aspectRatios} from './aspectRatios'

type Props = {
  source?: {uri?: string}
  /** `autoPlay` and `loop` only apply to video files, not to YouTube and Vimeo. */
  autoPlay?: boolean
  loop?: boolean
}

const {height} = Glob.get('dimensions')
const width = 0.9 * Glob.get('dimensions').width

/** Plays a video file, or a YouTube or Vimeo video by its URL. */
export function Video({source: {uri = ''} = {}, autoPlay, loop}: Props) {
  // The value isn't read. Setting it renders the video again, now with the right size.
  const [, setMeasuredURI] = useState('')
  const {service, id, key = build.vimeoKey} = videoOf(uri)
  const playerURLs: Record<string, string | undefined> = {
    youtube: `${build.youTubePlayerURL}/${id}?playsinline=1`,
    vimeo: `${build.vimeoPlayerURL}/${id}?h=${key}&color=ef0800&title=0&byline=0&portrait=0`,
  }

  if (service && id) {
    const playerURL = playerURLs[service]
    return (
      <View style={styles.box}>
        {playerURL ? <EmbeddedPage url={playerURL} title="Video" style={styles.page} /> : <Text>No video found.</Text>}
      </View>
    )
  }
  return (
    <VideoFile
      uri={uri}
      autoPlay={autoPlay}
      loop={loop}
      onSize={size => {
        if (size.width && size.height) aspectRatios.set(uri, size.width / size.height)
        setMeasuredURI(uri)
      }}
      style={[styles.box, {width, height: Math.min(width / (aspectRatios.get(uri) ?? 1), 0.8 * height)}]}
    />
  )
}

const styles = StyleSheet.create({
  box: {maxWidth: '100%', alignSelf: 'center', marginVertical: 10},
  page: {width, maxWidth: '100%', height: width / (16 / 9)},
})
