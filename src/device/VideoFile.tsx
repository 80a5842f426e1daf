import {useEvent} from 'expo'
import {useVideoPlayer, VideoView} from 'expo-video'
import {useEffect} from 'react'
import type {StyleProp, ViewStyle} from 'react-native'

export type VideoFileProps = {
  uri: string
  autoPlay?: boolean
  loop?: boolean
  /** Called as soon as the size of the video is known. */
  onSize: (size: {width: number; height: number}) => void
  style?: StyleProp<ViewStyle>
}

/** Plays a video file in the device's own player. */
export function VideoFile({uri, autoPlay = false, loop = false, onSize, style}: VideoFileProps) {
  const player = useVideoPlayer(uri, created => {
    if (autoPlay) created.play()
  })
  useEffect(() => {
    player.loop = loop
  }, [player, loop])

  const {videoTrack} = useEvent(player, 'videoTrackChange', {videoTrack: player.videoTrack})
  // biome-ignore lint/correctness/useExhaustiveDependencies: each track is reported once, even if the callback changes.
  useEffect(() => {
    if (videoTrack) onSize(videoTrack.size)
  }, [videoTrack])

  return (
    <VideoView player={player} contentFit="contain" nativeControls fullscreenOptions={{enable: true}} style={style} />
  )
}
