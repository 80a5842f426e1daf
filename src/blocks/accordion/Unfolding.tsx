/*
 * Runs a single spring from 0 to 1 on mount, which drives both opacity and vertical scale.
 */
import {type ReactNode, useEffect, useRef} from 'react'
import {Animated, type StyleProp, type ViewStyle} from 'react-native'
import {useNativeDriver} from '#/device/animation'

/** Unfolds its content from a line in the middle. */
export function Unfolding({children, style}: {children: ReactNode; style: StyleProp<ViewStyle>}) {
  const share = useRef(new Animated.Value(0)).current
  useEffect(() => {
    // Not counted as an interaction, so work queued in InteractionManager doesn't wait for it.
    Animated.spring(share, {toValue: 1, useNativeDriver, isInteraction: false}).start()
  }, [share])
  return <Animated.View style={[style, {opacity: share, transform: [{scaleY: share}]}]}>{children}</Animated.View>
}
