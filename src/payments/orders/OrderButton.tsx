/*
 * Draws a small pill-shaped button that is disabled and shows a spinner in place of its icon while
 * its action runs.
 */
import {ActivityIndicator, StyleSheet} from 'react-native'
import {Icon} from '#/ui/icons/Icon'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {useBusy} from '#/ui/useBusy'

/**
 * `onPress` may return anything, such as a promise. It is started through `run`, not directly, so
 * that `isBusy` can follow it.
 */
type Props = {text: string; icon: string; onPress: () => unknown}

/** Something to do about one order of many. */
export function OrderButton({text, icon, onPress}: Props) {
  const {isBusy, run} = useBusy(onPress)
  return (
    <Touchable style={styles.button} hitSlop={6} aria-busy={isBusy} disabled={isBusy} onPress={run}>
      {isBusy ? (
        <ActivityIndicator size="small" color="#4A5568" />
      ) : (
        <Icon set="MaterialIcons" name={icon} size={18} color="#4A5568" />
      )}
      <Text style={styles.text}>{text}</Text>
    </Touchable>
  )
}

/**
 * The radius is half the minimum height, which makes the ends round. `hitSlop` extends the touch
 * area to 36 + 2 × 6 = 48.
 */
const styles = StyleSheet.create({
  button: {
    minHeight: 36,
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    gap: 6,
    paddingHorizontal: 12,
    borderWidth: 1,
    borderColor: '#CBD5E0',
    borderRadius: 18,
  },
  text: {fontSize: 14, fontWeight: '600', color: '#4A5568'},
})
