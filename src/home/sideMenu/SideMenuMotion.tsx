import {type ReactNode, useEffect, useEffectEvent, useRef} from 'react'
import {Animated, Easing, StyleSheet} from 'react-native'

export type SideMenuMotionProps = {
  isOpen: boolean
  /** Called after the closing animation. */
  onClosed: () => void
  width: number
  backdrop: ReactNode
  children: ReactNode
}

/** Slides the menu in from the left and out again. */
export function SideMenuMotion({isOpen, onClosed, width, backdrop, children}: SideMenuMotionProps) {
  const progress = useRef(new Animated.Value(0)).current
  const notifyClosed = useEffectEvent(onClosed)

  useEffect(() => {
    const easing = Easing.out(Easing.cubic)
    Animated.timing(progress, {toValue: isOpen ? 1 : 0, duration: 250, easing, useNativeDriver: true}).start(
      ({finished}) => {
        if (finished && !isOpen) notifyClosed()
      },
    )
  }, [isOpen, progress])

  const translateX = progress.interpolate({inputRange: [0, 1], outputRange: [-width, 0]})
  // Ignores taps while the menu is closing, or a double tap would open two screens.
  const pointerEvents = isOpen ? 'auto' : 'none'
  return (
    <>
      <Animated.View style={[StyleSheet.absoluteFill, {opacity: progress, pointerEvents}]}>{backdrop}</Animated.View>
      <Animated.View style={[styles.panel, {width, transform: [{translateX}], pointerEvents}]}>
        {children}
      </Animated.View>
    </>
  )
}

const styles = StyleSheet.create({panel: {position: 'absolute', top: 0, bottom: 0, left: 0}})
