import {NavigationRouteContext, useFocusEffect} from '@react-navigation/native'
import {BlurView} from 'expo-blur'
import {use, useCallback, useEffect, useRef, useState} from 'react'
import {Animated, StyleSheet, useColorScheme} from 'react-native'
import type {InboxEntry} from '#/core/records'
import {truncate} from '#/core/text'
import {useNativeDriver} from '#/device/animation'
import {haptics} from '#/device/haptics'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {barHeight, statusBarPadding} from './barSizes'
import {Icon} from './icons/Icon'
import {isMessageOnScreen, openMessage} from './openMessage'
import {Text} from './Text'
import {Touchable} from './Touchable'
import {useNavigation} from './useNavigation'

const hiddenOffset = -(barHeight + statusBarPadding)
/** `isInteraction: false`, since long lists would wait for these animations before they render more rows. */
const animationOptions = {useNativeDriver, isInteraction: false}
const AnimatedBlur = Animated.createAnimatedComponent(BlurView)

/** A banner that slides in over the current screen when a message arrives. */
export function NewMessageBanner({color}: {color?: string}) {
  const navigation = useNavigation()
  // Keeps the message until the banner has slid out.
  const [entry, setEntry] = useState<InboxEntry | null>(null)
  const [isOpen, setIsOpen] = useState(false)
  const offset = useRef(new Animated.Value(hiddenOffset)).current
  const opacity = useRef(new Animated.Value(0)).current
  const progress = useRef(new Animated.Value(0)).current
  const isDark = useColorScheme() === 'dark'
  const params = use(NavigationRouteContext)?.params

  useFocusEffect(
    useCallback(() => {
      const timer = setInterval(() => {
        const newEntry = Rex.getSessionMemory('newNotification')
        if (!newEntry) return
        Rex.setSessionMemory('newNotification', null)
        if (isMessageOnScreen(params, newEntry)) return
        haptics.heavy()
        setEntry(newEntry)
        setIsOpen(true)
      }, 2000)
      return () => clearInterval(timer)
    }, [params]),
  )

  useEffect(() => {
    if (!entry || !isOpen) return
    const timer = setTimeout(() => setIsOpen(false), 5000)
    return () => clearTimeout(timer)
  }, [entry, isOpen])

  useEffect(() => {
    if (!entry) return
    const slide = (toValue: number) => Animated.spring(offset, {toValue, speed: 12, bounciness: 8, ...animationOptions})
    const fade = (toValue: number, duration: number) =>
      Animated.timing(opacity, {toValue, duration, ...animationOptions})
    if (isOpen) {
      progress.setValue(0)
      slide(10).start()
      fade(1, 300).start()
      Animated.timing(progress, {toValue: 1, duration: 4500, ...animationOptions}).start()
    } else {
      slide(hiddenOffset).start()
      fade(0, 200).start(({finished}) => {
        if (finished) setEntry(null)
      })
    }
  }, [entry, isOpen, offset, opacity, progress])

  if (!entry) return null

  const openEntry = () => {
    setIsOpen(false)
    if (isOpen) void openMessage(entry, navigation)
  }
  const textColor = isDark ? 'white' : 'black'
  return (
    <Animated.View style={[styles.banner, {transform: [{translateY: offset}]}]} accessibilityLiveRegion="polite">
      {/* Fades on its own, since in a browser a blur has no effect inside an element that is fading. */}
      <AnimatedBlur
        intensity={99}
        tint={isDark ? 'systemThickMaterialDark' : 'systemThickMaterialLight'}
        style={[styles.glass, {opacity}]}
      />
      <Animated.View style={[styles.card, {opacity}]}>
        <Touchable style={styles.body} onPress={openEntry}>
          <Text numberOfLines={1} style={[styles.title, {color: textColor}]}>
            {truncate(entry.title ?? '', 80)}
          </Text>
          <Text numberOfLines={2} style={{color: textColor}}>
            {truncate(entry.body ?? '', 80)}
          </Text>
        </Touchable>
        <Touchable hitSlop={10} style={styles.close} accessibilityLabel="Close" onPress={() => setIsOpen(false)}>
          <Icon set="Ionicons" name="close-circle" size={24} color={textColor} />
        </Touchable>
        <Animated.View style={[styles.progress, {backgroundColor: color, transform: [{scaleX: progress}]}]} />
      </Animated.View>
    </Animated.View>
  )
}

const {width} = Glob.get('dimensions')
const styles = StyleSheet.create({
  banner: {
    position: 'absolute',
    zIndex: 30,
    top: 0,
    left: 0.1 * width,
    width: 0.8 * width,
    paddingTop: statusBarPadding + 20,
    pointerEvents: 'box-none',
  },
  glass: {
    position: 'absolute',
    top: statusBarPadding + 20,
    width: '100%',
    height: barHeight,
    borderRadius: 20,
    overflow: 'hidden',
    boxShadow: '0 2px 3.84px rgba(0, 0, 0, 0.25)',
  },
  card: {height: barHeight, borderRadius: 20, overflow: 'hidden'},
  body: {flex: 1, padding: 10, paddingRight: 40, justifyContent: 'center', alignItems: 'flex-start'},
  title: {fontWeight: 'bold'},
  close: {position: 'absolute', top: 10, right: 10, width: 24, height: 24, opacity: 0.6},
  progress: {position: 'absolute', bottom: 0, left: 0, width: '100%', height: 5, transformOrigin: 'left'},
})
