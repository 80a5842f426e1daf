import {type ComponentRef, type ReactNode, useEffect, useRef, useState} from 'react'
import {KeyboardAvoidingView, Pressable, StyleSheet, View} from 'react-native'
import {GestureDetector, usePanGesture} from 'react-native-gesture-handler'
import Animated, {
  cancelAnimation,
  Easing,
  Extrapolation,
  interpolate,
  ReduceMotion,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated'
import {scheduleOnRN} from 'react-native-worklets'
import {clipped} from '#/device/clipped'
import {useFocusTrap} from '#/device/focus'
import {frameScale} from '#/device/frame'
import {useBottomInset} from '#/device/insets'
import {WebPage} from '#/device/WebPage'
import {Glob} from '#/services/Glob'
import {BackgroundContext} from './background'
import {useFloating} from './floating'
import {Icon} from './icons/Icon'
import {nearestSnapPoint, sheetForm, snapPoints} from './sheetForm'
import {Touchable} from './Touchable'
import {useClosedByBack} from './useClosedByBack'

type SheetProps = {
  content?: ReactNode
  /** Shows a web page instead of the content. */
  url?: string
  fullStyle?: boolean
  fullestStyleNative?: boolean
  onClose?: () => void
  backgroundColor?: string
}

const screenHeight = Glob.get('dimensions').height
const handleHeight = 28
const motion = {duration: 250, easing: Easing.out(Easing.cubic), reduceMotion: ReduceMotion.Never}

export function Sheet({content, url, onClose, backgroundColor = '#eee', ...asked}: SheetProps) {
  useFloating('BottomSheetModal')
  const [form] = useState(() => sheetForm({url, ...asked}))
  const places = snapPoints(form)
  const lowest = places[0] ?? 0
  const highest = places.at(-1) ?? 1

  // All heights are fractions of the screen's height. While the sheet moves, its content has the full height.
  const height = useSharedValue(0)
  const heightWhenTaken = useSharedValue(0)
  const pulledAt = useSharedValue(0)
  const [index, setPlace] = useState(form.opensAt)
  const [isMoving, setIsMoving] = useState(true)

  const arrive = (at: number) => {
    setIsMoving(false)
    if (at === 0) onClose?.()
  }
  const moveTo = (next: number) => {
    setPlace(next)
    setIsMoving(true)
    height.value = withTiming(next, motion, arrived => {
      if (arrived) scheduleOnRN(arrive, next)
    })
  }

  useClosedByBack(() => (form.closesByItself ? moveTo(0) : onClose?.()))

  const marginBottom = useBottomInset()
  const covers = isMoving || index > lowest
  const sheet = useRef<ComponentRef<typeof View>>(null)
  useFocusTrap(sheet, covers)

  // biome-ignore lint/correctness/useExhaustiveDependencies: it opens once.
  useEffect(() => {
    moveTo(form.opensAt)
    return () => cancelAnimation(height)
  }, [])

  const fingersWay = screenHeight * frameScale()
  const pull = usePanGesture({
    onActivate: () => {
      heightWhenTaken.value = height.value
      scheduleOnRN(setIsMoving, true)
    },
    onUpdate: ({translationY}) => {
      const pulled = heightWhenTaken.value - translationY / fingersWay
      height.value = pulled > highest ? highest + (pulled - highest) / 4 : pulled
      pulledAt.value = Date.now()
    },
    onDeactivate: ({velocityY}) => {
      // Browsers report the last velocity even if the finger has rested before it lifts.
      const speed = Date.now() - pulledAt.value < 60 ? -velocityY / fingersWay : 0
      scheduleOnRN(moveTo, nearestSnapPoint(height.value, speed, places))
    },
  })

  const sheetMotion = useAnimatedStyle(() => ({transform: [{translateY: (1 - height.value) * screenHeight}]}))
  const veilMotion = useAnimatedStyle(() => ({
    opacity: interpolate(height.value, [lowest, highest], [0, 1], Extrapolation.CLAMP),
  }))

  return (
    <View accessibilityViewIsModal={covers} style={styles.screen}>
      {covers ? (
        <Animated.View style={[styles.veil, veilMotion]}>
          <Pressable
            style={StyleSheet.absoluteFill}
            accessibilityRole="button"
            accessibilityLabel={form.closesByItself ? 'Dismiss' : 'Lower'}
            onPress={() => moveTo(lowest)}
          />
        </Animated.View>
      ) : null}
      <Animated.View ref={sheet} tabIndex={-1} style={[styles.sheet, {backgroundColor}, sheetMotion]}>
        <GestureDetector gesture={pull}>
          <View style={styles.handle}>
            <View style={styles.grip} />
          </View>
        </GestureDetector>
        <KeyboardAvoidingView
          behavior="padding"
          keyboardVerticalOffset={(1 - index) * screenHeight}
          style={[
            styles.content,
            {
              height: (isMoving ? highest : index) * screenHeight - handleHeight,
              paddingTop: form.hasCloseButton ? 20 : 0,
            },
          ]}
        >
          {url ? (
            <WebPage url={url} asPhone style={[styles.page, {height: form.pageHeight * screenHeight, marginBottom}]} />
          ) : (
            <BackgroundContext value={backgroundColor}>{content}</BackgroundContext>
          )}
        </KeyboardAvoidingView>
        {form.hasCloseButton ? (
          <Touchable style={styles.close} accessibilityLabel="Close" onPress={onClose}>
            <Icon set="AntDesign" name="close" size={24} color="gray" />
          </Touchable>
        ) : null}
      </Animated.View>
    </View>
  )
}

const styles = StyleSheet.create({
  // Keeps its height when the keyboard opens. Otherwise the top of the sheet would be pushed out of view.
  screen: {position: 'absolute', zIndex: 15, inset: 0, minHeight: screenHeight, pointerEvents: 'box-none', ...clipped},
  veil: {position: 'absolute', inset: 0, backgroundColor: 'rgba(0, 0, 0, 0.5)'},
  // As high as the screen, so that there is no gap below when the sheet is pulled up too far.
  sheet: {
    position: 'absolute',
    bottom: 0,
    width: '100%',
    height: screenHeight,
    borderTopLeftRadius: 15,
    borderTopRightRadius: 15,
    boxShadow: '0 0 30px rgba(0, 0, 0, 0.3)',
  },
  handle: {height: handleHeight, alignItems: 'center', justifyContent: 'center'},
  grip: {width: 36, height: 4, borderRadius: 2, backgroundColor: 'rgba(0, 0, 0, 0.3)'},
  content: {width: '100%', alignItems: 'center'},
  page: {width: '100%', flexShrink: 1, backgroundColor: 'pink'},
  close: {position: 'absolute', top: handleHeight - 15, right: 7, padding: 10},
})
