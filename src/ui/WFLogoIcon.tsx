import {useEffect, useRef} from 'react'
import {Animated, Easing, type StyleProp, StyleSheet, type ViewStyle} from 'react-native'
import {useNativeDriver} from '#/device/animation'
import {Icon} from './icons/Icon'

type Props = {size?: number; color?: string; spinning?: boolean; style?: StyleProp<ViewStyle>}

/** Logo that marks data of the connected school. Spins while such data loads. */
export function WFLogoIcon({size = 20, color = 'white', spinning = false, style}: Props) {
  const turn = useRef(new Animated.Value(0)).current

  useEffect(() => {
    if (!spinning) return
    const loop = Animated.loop(
      Animated.timing(turn, {toValue: 1, duration: 1200, easing: Easing.linear, useNativeDriver, isInteraction: false}),
    )
    loop.start()
    return () => {
      loop.stop()
      turn.setValue(0)
    }
  }, [spinning, turn])

  const rotate = turn.interpolate({inputRange: [0, 1], outputRange: ['0deg', '360deg']})
  return (
    <Animated.View style={[styles.box, {width: 1.4 * size, height: 1.4 * size, transform: [{rotate}]}, style]}>
      <Icon icon="wrenfield-logo-circle" size={size} color={color} />
    </Animated.View>
  )
}

const styles = StyleSheet.create({
  box: {alignItems: 'center', justifyContent: 'center'},
})
