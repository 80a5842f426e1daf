import {View} from 'react-native'
import type {VideoFileProps} from './VideoFile'

export const VideoFile = ({uri, autoPlay, loop, onSize, style}: VideoFileProps) => (
  <View style={style}>
    {/* biome-ignore lint/a11y/useMediaCaption: users' own videos have no captions */}
    <video
      src={uri}
      controls
      playsInline
      autoPlay={autoPlay}
      loop={loop}
      aria-label="Video"
      style={{width: '100%', height: '100%', objectFit: 'contain'}}
      onLoadedMetadata={({currentTarget: {videoWidth: width, videoHeight: height}}) => onSize({width, height})}
    />
  </View>
)
