import {useEffect, useRef} from 'react'
import {AccessibilityInfo, Animated, StyleSheet, View} from 'react-native'
import {useNativeDriver} from '#/device/animation'
import {Glob} from '#/services/Glob'
import {barHeight} from './barSizes'
import {Icon} from './icons/Icon'
import {showOverlay} from './Overlay'
import {palette} from './palette'
import {statusStyles} from './StatusMessage'
import {Text} from './Text'
import {Touchable} from './Touchable'

type Props = {type: 'success' | 'info' | 'error'; title: string; message?: string}

let count = 0

/** Shows a toast for some seconds. It stays when its screen closes. */
export const showToast = (type: Props['type'], title: string, message?: string) =>
  showOverlay(<Toast key={++count} {...{type, title, message}} />)

function Toast({type, title, message}: Props) {
  const {icon, color} = statusStyles[type]
  const visibility = useRef(new Animated.Value(0)).current
  const fade = (toValue: number) =>
    Animated.timing(visibility, {toValue, duration: 250, useNativeDriver, isInteraction: false})
  const hide = () => fade(0).start(({finished}) => finished && showOverlay(null))

  // biome-ignore lint/correctness/useExhaustiveDependencies: each toast appears and disappears once.
  useEffect(() => {
    fade(1).start()
    // For screen readers on phones. Those in browsers read the toast anyway, since it appears in a status region.
    AccessibilityInfo.announceForAccessibility(message ? `${title}. ${message}` : title)
    const timer = setTimeout(hide, 4000)
    return () => {
      clearTimeout(timer)
      visibility.stopAnimation()
    }
  }, [])

  const translateY = visibility.interpolate({inputRange: [0, 1], outputRange: [-30, 0]})
  return (
    <Animated.View style={[styles.container, {opacity: visibility, transform: [{translateY}]}]}>
      <Touchable style={[styles.card, {borderLeftColor: color}]} onPress={hide}>
        <Icon set="MaterialCommunityIcons" name={icon} size={24} color={color} />
        <View style={styles.texts}>
          <Text style={styles.title}>{title}</Text>
          {message ? <Text style={styles.message}>{message}</Text> : null}
        </View>
      </Touchable>
    </Animated.View>
  )
}

const styles = StyleSheet.create({
  container: {
    position: 'absolute',
    // Below the bar, so that the back button stays free.
    top: barHeight + 8,
    left: 0,
    right: 0,
    alignItems: 'center',
    paddingHorizontal: 16,
    pointerEvents: 'box-none',
  },
  card: {
    width: '100%',
    maxWidth: 0.9 * Glob.get('dimensions').width,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 14,
    borderLeftWidth: 5,
    borderRadius: 8,
    backgroundColor: 'white',
    boxShadow: '0 3px 12px rgba(0, 0, 0, 0.25)',
  },
  texts: {flex: 1},
  title: {fontSize: 15, fontWeight: 'bold', color: palette.textPrimary},
  message: {marginTop: 2, fontSize: 14, color: '#5D5D5C'},
})
