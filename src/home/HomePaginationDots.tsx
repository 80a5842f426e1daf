import {useEffect, useRef} from 'react'
import {AccessibilityInfo, Animated, Easing, StyleSheet, View} from 'react-native'
import {range} from '#/core/lists'
import {useNativeDriver} from '#/device/animation'
import {BlurView} from '#/device/BlurView'
import {useBottomInset} from '#/device/insets'
import {useTextColorStyle} from '#/ui/background'
import {shadow} from '#/ui/Style'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'

type Props = {
  /** Index of the page. The last page has no dot if it contains only the buttons that add screens. */
  currentPage: number
  numberOfPages: number
  showCustomizeTip: boolean
  onTurn: (page: number) => void
}

/** Dots that switch between the pages of the home screen. At first, a tip may replace them. */
export function HomePaginationDots({currentPage, numberOfPages, showCustomizeTip, onTurn}: Props) {
  const textStyle = useTextColorStyle()
  const inset = useBottomInset()
  const tipOffset = useRef(new Animated.Value(30)).current
  const tipTextOpacity = useRef(new Animated.Value(0)).current
  const tipOpacity = useRef(new Animated.Value(1)).current

  useEffect(() => {
    if (!showCustomizeTip) return
    const easing = Easing.inOut(Easing.quad)
    // Without `isInteraction: false`, long lists would render no more rows until these animations end.
    const options = {useNativeDriver, isInteraction: false}
    AccessibilityInfo.isReduceMotionEnabled().then(isReduced => {
      const second = isReduced ? 0 : 1000
      Animated.parallel([
        Animated.timing(tipOffset, {toValue: 0, duration: 2 * second, easing, ...options}),
        Animated.timing(tipTextOpacity, {toValue: 1, duration: second, ...options}),
        Animated.timing(tipOpacity, {toValue: 0, duration: second, delay: 4000, ...options}),
      ]).start()
    })
  }, [showCustomizeTip, tipOffset, tipTextOpacity, tipOpacity])

  return (
    <>
      <Animated.View
        style={[styles.dots, {bottom: inset}, showCustomizeTip && {opacity: Animated.subtract(1, tipOpacity)}]}
      >
        {range(numberOfPages).map(page => (
          <Touchable
            key={page}
            accessibilityLabel={`Page ${page + 1}`}
            accessibilityState={{selected: page === currentPage}}
            {...ariaCurrent(page === currentPage)}
            style={styles.touchTarget}
            onPress={() => onTurn(page)}
          >
            <View style={[styles.dot, {backgroundColor: textStyle.color}, page === currentPage && styles.current]} />
          </Touchable>
        ))}
      </Animated.View>
      {showCustomizeTip ? (
        <Animated.View style={[styles.tip, {opacity: tipOpacity}]}>
          <BlurView intensity={10} style={[styles.blur, {paddingBottom: Math.max(40, 10 + inset)}]}>
            <Animated.View style={{opacity: tipTextOpacity, transform: [{translateX: tipOffset}]}}>
              <Text style={[styles.tipText, textStyle]}>Touch & hold any portal to reorder</Text>
            </Animated.View>
          </BlurView>
        </Animated.View>
      ) : null}
    </>
  )
}

/** Marks the current page in browsers, where buttons have no `selected` state. */
const ariaCurrent = (isCurrent: boolean): object => ({'aria-current': isCurrent ? 'page' : undefined})

const styles = StyleSheet.create({
  dots: {
    position: 'absolute',
    width: '100%',
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'box-none',
  },
  touchTarget: {paddingVertical: 10, paddingHorizontal: 7},
  dot: {width: 12, height: 12, borderRadius: 10, opacity: 0.3, ...shadow(0.5, 3)},
  current: {width: 20, height: 20, opacity: 1},
  tip: {position: 'absolute', bottom: 0, width: '100%', pointerEvents: 'none'},
  blur: {padding: 20, backgroundColor: 'rgba(0,0,0,0.2)'},
  tipText: {fontSize: 16, fontWeight: 'bold', textAlign: 'center'},
})
