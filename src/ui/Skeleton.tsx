import {useEffect, useRef} from 'react'
import {Animated, type DimensionValue, StyleSheet, View} from 'react-native'
import {useNativeDriver} from '#/device/animation'

type Props = {width: DimensionValue; height: number; radius?: number; from?: string; to?: string}

/** A shape, round unless told otherwise, that shimmers between two colours where something is still on its way. */
export function Skeleton({width, height, radius = height / 2, from = '#eee', to = '#ddd'}: Props) {
  const shimmer = useRef(new Animated.Value(1)).current

  useEffect(() => {
    const fade = (toValue: number) =>
      Animated.timing(shimmer, {toValue, duration: 700, useNativeDriver, isInteraction: false})
    const loop = Animated.loop(Animated.sequence([fade(0), fade(1)]))
    loop.start()
    return () => loop.stop()
  }, [shimmer])

  return (
    <View style={{width, height, borderRadius: radius, backgroundColor: to, overflow: 'hidden'}}>
      <Animated.View style={[StyleSheet.absoluteFill, {backgroundColor: from, opacity: shimmer}]} />
    </View>
  )
}
