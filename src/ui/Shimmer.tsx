import {useEffect, useRef} from 'react'
import {Animated, StyleSheet} from 'react-native'

/** A colour layer that fades out and in. */
export function Shimmer({color}: {color: string}) {
  const opacity = useRef(new Animated.Value(1)).current

  useEffect(() => {
    const fade = (toValue: number) =>
      Animated.timing(opacity, {toValue, duration: 700, useNativeDriver: true, isInteraction: false})
    const loop = Animated.loop(Animated.sequence([fade(0), fade(1)]))
    loop.start()
    return () => loop.stop()
  }, [opacity])

  return <Animated.View style={[StyleSheet.absoluteFill, {backgroundColor: color, opacity}]} />
}
