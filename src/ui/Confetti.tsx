import {StyleSheet, View} from 'react-native'
import {ConfettiBurst} from './ConfettiBurst'

type Props = {
  count?: number
  /** Where the confetti starts, relative to the upper left corner of the covered area. */
  origin: {x: number; y: number}
  colors?: string[]
}

/**
 * One burst of confetti, in front of everything else in its container. To cover a whole screen, pass it to
 * `ScreenContainer` as `footer`. Touches pass through.
 */
export const Confetti = ({count = 200, origin, colors = defaultColors}: Props) => (
  <View aria-hidden style={styles.overlay}>
    <ConfettiBurst {...{count, origin, colors}} burstDuration={350} fallDuration={3000} />
  </View>
)

const defaultColors = ['#EB4520', '#FFA945', '#FFE845', '#5EE97B', '#3498DB', '#5B59D6', '#E05FB0']

const styles = StyleSheet.create({
  overlay: {position: 'absolute', zIndex: 20, inset: 0, overflow: 'hidden', pointerEvents: 'none'},
})
