import {Animated, Easing, PanResponder} from 'react-native'
import {useNativeDriver} from '#/device/animation'
import {frameScale} from '#/device/frame'
import {haptics} from '#/device/haptics'

/** How far the handle can move, and the distance from which it moves on to the end by itself when released. */
const maxOffset = 250
const confirmDistance = 200
/** Fingers may tremble: a movement up to this length still counts as a tap. */
const tapTolerance = 20

type Listeners = {onHold: (isHeld: boolean) => void; onEnd: () => void; onTap: () => void}

/**
 * A handle that the user drags to the right. If it isn't dragged far enough, it springs back. Otherwise it stays at the
 * end.
 */
export function makeSlide({onHold, onEnd, onTap}: Listeners) {
  const offset = new Animated.Value(0)
  /**
   * `offset` as a number from 0 to 1, for the colored part of the track. It is animated separately, since the native
   * driver can't change widths.
   */
  const progress = new Animated.Value(0)
  let isConfirmed = false

  const moveToEnd = () => {
    isConfirmed = true
    haptics.medium()
    const run = {duration: 200, easing: Easing.linear}
    Animated.timing(offset, {...run, toValue: maxOffset, useNativeDriver}).start()
    Animated.timing(progress, {...run, toValue: 1, useNativeDriver: false}).start(({finished}) => {
      if (finished) onEnd()
    })
  }
  const springBack = () => {
    Animated.spring(offset, {toValue: 0, useNativeDriver}).start()
    Animated.spring(progress, {toValue: 0, useNativeDriver: false}).start()
  }
  const release = (distance: number) => {
    onHold(false)
    if (distance > confirmDistance) moveToEnd()
    else springBack()
  }
  // Gestures are measured in points of the screen. `frameScale` is the scale at which the app is shown there.
  const {panHandlers} = PanResponder.create({
    onStartShouldSetPanResponder: () => !isConfirmed,
    onPanResponderTerminationRequest: () => false,
    onPanResponderGrant: () => onHold(true),
    onPanResponderMove: (_, {dx}) => {
      const position = Math.min(maxOffset, Math.max(0, dx / frameScale()))
      offset.setValue(position)
      progress.setValue(position / maxOffset)
    },
    onPanResponderRelease: (_, {dx, dy}) => {
      release(dx / frameScale())
      if (Math.hypot(dx, dy) < tapTolerance) onTap()
    },
    onPanResponderTerminate: () => release(0),
  })
  return {offset, progress, panHandlers}
}
