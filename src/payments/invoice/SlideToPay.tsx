import {useRef, useState} from 'react'
import {Animated, StyleSheet, View} from 'react-native'
import {accessiblePressProps} from '#/device/accessiblePressProps'
import {grabCursor} from '#/device/grabCursor'
import {noTouchScrolling} from '#/device/noTouchScrolling'
import {Util} from '#/services/Util'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {blackOrWhiteOn} from '#/ui/readable'
import {Text} from '#/ui/Text'
import {makeSlide} from './slide'

type Props = {
  amount: string
  color: string
  /** Pays this amount. Called at most once, possibly after this component has unmounted. */
  onConfirm: () => void
}

/**
 * Confirms a payment. The payer drags the handle to the other end, so that an accidental tap doesn't pay. For people
 * who can't drag, a tap opens a confirmation dialog.
 */
export function SlideToPay({amount, color, onConfirm}: Props) {
  const [isHeld, setIsHeld] = useState(false)
  const isConfirmed = useRef(false)
  const confirm = () => {
    // Two quick taps open two confirmation dialogs, but only one of them may pay.
    if (isConfirmed.current) return
    isConfirmed.current = true
    onConfirm()
  }
  const ask = () =>
    Util.alert(`Pay ${amount} now?`, undefined, [
      {text: 'Not Now', style: 'cancel'},
      {text: 'Pay', onPress: confirm},
    ])
  const [slide] = useState(() => makeSlide({onHold: setIsHeld, onEnd: confirm, onTap: ask}))
  const width = slide.progress.interpolate({inputRange: [0, 1], outputRange: ['0%', '100%']})
  // The label fades out, since the app's color moves behind it and may make it unreadable.
  const labelOpacity = slide.progress.interpolate({inputRange: [0, 0.5], outputRange: [1, 0], extrapolate: 'clamp'})

  return (
    <View style={styles.box}>
      <View style={styles.track}>
        <Animated.View style={[styles.fill, {backgroundColor: color, width}]} />
        <Animated.View aria-hidden style={[styles.label, {opacity: labelOpacity}]}>
          <View style={styles.leftSpace} />
          <Icon set="MaterialIcons" name="arrow-forward" size={20} color={palette.cardText} />
          <Text style={styles.text}>Slide to confirm payment</Text>
          <View style={styles.rightSpace} />
        </Animated.View>
        <Animated.View
          {...slide.panHandlers}
          {...accessiblePressProps(ask)}
          accessible
          tabIndex={0}
          accessibilityRole="button"
          accessibilityLabel="Slide to confirm payment"
          style={[
            styles.handle,
            noTouchScrolling,
            grabCursor(isHeld),
            {backgroundColor: color, transform: [{translateX: slide.offset}]},
          ]}
        >
          <Icon set="MaterialIcons" name="attach-money" size={28} color={blackOrWhiteOn(color)} />
        </Animated.View>
      </View>
    </View>
  )
}

const height = 56

const styles = StyleSheet.create({
  box: {height: 80, justifyContent: 'center', userSelect: 'none'},
  track: {height, borderRadius: height / 2, backgroundColor: palette.borderLight, overflow: 'hidden'},
  fill: {position: 'absolute', top: 0, bottom: 0, left: 0},
  label: {
    position: 'absolute',
    inset: 0,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
  },
  // The spaces on both sides center the text. The left one keeps it from being covered by the handle.
  leftSpace: {flex: 1, minWidth: height},
  rightSpace: {flex: 1},
  text: {flexShrink: 1, fontSize: 15, fontWeight: '500', color: palette.cardText},
  handle: {
    position: 'absolute',
    width: height,
    height,
    borderRadius: height / 2,
    alignItems: 'center',
    justifyContent: 'center',
    boxShadow: '0 1px 5px rgba(0, 0, 0, 0.35)',
  },
})
