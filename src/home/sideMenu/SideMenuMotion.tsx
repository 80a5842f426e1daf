import {type ReactNode, useEffect, useEffectEvent, useRef} from 'react'
import {Animated, Easing, StyleSheet} from 'react-native'

export type SideMenuMotionProps = {
  opens: boolean
  /** Called when the menu has closed. */
  onGone: () => void
  width: number
  outside: ReactNode
  children: ReactNode
}

/** Slides the menu in from the left and out again. */
export function SideMenuMotion({opens, onGone, width, outside, children}: SideMenuMotionProps) {
  const openness = useRef(new Animated.Value(0)).current
  const end = useEffectEvent(onGone)

  useEffect(() => {
    const easing = Easing.out(Easing.cubic)
    Animated.timing(openness, {toValue: opens ? 1 : 0, duration: 250, easing, useNativeDriver: true}).start(
      ({finished}) => {
        if (finished && !opens) end()
      },
    )
  }, [opens, openness])

  const translateX = openness.interpolate({inputRange: [0, 1], outputRange: [-width, 0]})
  // Ignores taps while the menu is closing, or a double tap would open two screens.
  const pointerEvents = opens ? 'auto' : 'none'
  return (
    <>
      <Animated.View style={[StyleSheet.absoluteFill, {opacity: openness, pointerEvents}]}>{outside}</Animated.View>
      <Animated.View style={[styles.panel, {width, transform: [{translateX}], pointerEvents}]}>
        {children}
      </Animated.View>
    </>
  )
}

const styles = StyleSheet.create({panel: {position: 'absolute', top: 0, bottom: 0, left: 0}})
