import {Image, type ImageProps} from 'react-native'
import {GestureDetector, usePinchGesture} from 'react-native-gesture-handler'
import Animated, {useAnimatedStyle, useSharedValue, withTiming} from 'react-native-reanimated'

export type ZoomPictureProps = Pick<ImageProps, 'source' | 'style' | 'onLoad' | 'onError'> & {
  accessibilityLabel: string
}

const noZoom = {scale: 1, x: 0, y: 0}

/** An image that fits into its container and can be enlarged with two fingers while they touch it. */
export function ZoomPicture(picture: ZoomPictureProps) {
  const size = useSharedValue({width: 0, height: 0})
  const pinchCenter = useSharedValue({x: 0, y: 0})
  const zoom = useSharedValue(noZoom)

  const pinch = usePinchGesture({
    onActivate: ({focalX, focalY}) => {
      pinchCenter.value = {x: focalX - size.value.width / 2, y: focalY - size.value.height / 2}
    },
    onUpdate: ({focalX, focalY, scale: pinchScale}) => {
      const scale = Math.max(pinchScale, 1)
      // Keeps the touched point between the fingers.
      const x = focalX - size.value.width / 2 - pinchCenter.value.x * scale
      const y = focalY - size.value.height / 2 - pinchCenter.value.y * scale
      zoom.value = {scale, x, y}
    },
    onDeactivate: () => {
      zoom.value = withTiming(noZoom)
    },
  })
  const zoomStyle = useAnimatedStyle(() => ({
    transform: [{translateX: zoom.value.x}, {translateY: zoom.value.y}, {scale: zoom.value.scale}],
  }))

  return (
    <GestureDetector gesture={pinch}>
      <Animated.View
        style={{zIndex: 1}}
        onLayout={({nativeEvent}) => {
          size.value = nativeEvent.layout
        }}
      >
        <Animated.View style={zoomStyle}>
          <Image accessible role="img" resizeMode="contain" {...picture} />
        </Animated.View>
      </Animated.View>
    </GestureDetector>
  )
}
