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
import {Icon} from './icons/Icon'
import {nearestSnapPoint, sheetLayout, snapPoints} from './sheetLayout'
import {Touchable} from './Touchable'
import {useClosedByBack} from './useClosedByBack'
import {useWarnIfInScrollingBody} from './useWarnIfInScrollingBody'

type SheetProps = {
  content?: ReactNode
  /** Shows a web page instead of the content. */
  url?: string
  /** Opens at 82% of the screen's height, the default for web pages. Other sheets open at 35%. */
  fullStyle?: boolean
  /** Opens at 95% of the screen's height. */
  fullestStyleNative?: boolean
  onClose?: () => void
  backgroundColor?: string
}

const screenHeight = Glob.get('dimensions').height
const handleHeight = 28
/** The sheet slides even if the user prefers reduced motion. */
const motion = {duration: 250, easing: Easing.out(Easing.cubic), reduceMotion: ReduceMotion.Never}

/** A sheet that slides up over the screen. Screens use it as `BottomSheetModal`, which loads this file on demand. */
export function Sheet({content, url, onClose, backgroundColor = '#eee', ...sizeOptions}: SheetProps) {
  // Warns developers if the sheet is inside a scrolling body, since it would scroll away.
  useWarnIfInScrollingBody('BottomSheetModal')
  const [layout] = useState(() => sheetLayout({url, ...sizeOptions}))
  const points = snapPoints(layout)
  const lowest = points[0] ?? 0
  const highest = points.at(-1) ?? 1

  // All heights are fractions of the screen's height. While the sheet moves, its content is as high as in the sheet's
  // highest position.
  const height = useSharedValue(0)
  const heightAtStart = useSharedValue(0)
  const lastDragAt = useSharedValue(0)
  const [restHeight, setRestHeight] = useState(layout.opensAt)
  const [isMoving, setIsMoving] = useState(true)

  const finishMove = (restingHeight: number) => {
    setIsMoving(false)
    if (restingHeight === 0) onClose?.()
  }
  const moveTo = (next: number) => {
    setRestHeight(next)
    setIsMoving(true)
    height.value = withTiming(next, motion, isFinished => {
      if (isFinished) scheduleOnRN(finishMove, next)
    })
  }

  useClosedByBack(() => (layout.closesWhenPulledDown ? moveTo(0) : onClose?.()))

  const marginBottom = useBottomInset()
  const isCovering = isMoving || restHeight > lowest
  const sheet = useRef<ComponentRef<typeof View>>(null)
  useFocusTrap(sheet, isCovering)

  // biome-ignore lint/correctness/useExhaustiveDependencies: the sheet opens only after the first render.
  useEffect(() => {
    moveTo(layout.opensAt)
    return () => cancelAnimation(height)
  }, [])

  // The app may be scaled to fit the window, but gestures are measured in the window's pixels.
  const screenHeightInPixels = screenHeight * frameScale()
  const dragGesture = usePanGesture({
    onActivate: () => {
      heightAtStart.value = height.value
      scheduleOnRN(setIsMoving, true)
    },
    onUpdate: ({translationY}) => {
      const dragged = heightAtStart.value - translationY / screenHeightInPixels
      height.value = dragged > highest ? highest + (dragged - highest) / 4 : dragged
      lastDragAt.value = Date.now()
    },
    onDeactivate: ({velocityY}) => {
      // Browsers report the last velocity even if the finger has rested before it lifts.
      const speed = Date.now() - lastDragAt.value < 60 ? -velocityY / screenHeightInPixels : 0
      scheduleOnRN(moveTo, nearestSnapPoint(height.value, speed, points))
    },
  })

  const sheetStyle = useAnimatedStyle(() => ({transform: [{translateY: (1 - height.value) * screenHeight}]}))
  const backdropStyle = useAnimatedStyle(() => ({
    opacity: interpolate(height.value, [lowest, highest], [0, 1], Extrapolation.CLAMP),
  }))

  return (
    <View accessibilityViewIsModal={isCovering} style={styles.screen}>
      {isCovering ? (
        <Animated.View style={[styles.backdrop, backdropStyle]}>
          <Pressable
            style={StyleSheet.absoluteFill}
            accessibilityRole="button"
            accessibilityLabel={layout.closesWhenPulledDown ? 'Dismiss' : 'Lower'}
            onPress={() => moveTo(lowest)}
          />
        </Animated.View>
      ) : null}
      <Animated.View ref={sheet} tabIndex={-1} style={[styles.sheet, {backgroundColor}, sheetStyle]}>
        <GestureDetector gesture={dragGesture}>
          <View style={styles.handle}>
            <View style={styles.grip} />
          </View>
        </GestureDetector>
        <KeyboardAvoidingView
          behavior="padding"
          keyboardVerticalOffset={(1 - restHeight) * screenHeight}
          style={[
            styles.content,
            {
              height: (isMoving ? highest : restHeight) * screenHeight - handleHeight,
              paddingTop: layout.hasCloseButton ? 20 : 0,
            },
          ]}
        >
          {url ? (
            <WebPage
              url={url}
              hasPhoneUserAgent
              style={[styles.page, {height: layout.pageHeight * screenHeight, marginBottom}]}
            />
          ) : (
            <BackgroundContext value={backgroundColor}>{content}</BackgroundContext>
          )}
        </KeyboardAvoidingView>
        {layout.hasCloseButton ? (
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
  backdrop: {position: 'absolute', inset: 0, backgroundColor: 'rgba(0, 0, 0, 0.5)'},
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
  // Pink is visible until the page is painted.
  page: {width: '100%', flexShrink: 1, backgroundColor: 'pink'},
  close: {position: 'absolute', top: handleHeight - 15, right: 7, padding: 10},
})
