import type {ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import {FitText} from '#/ui/FitText'
import {palette} from '#/ui/palette'
import {Skeleton} from '#/ui/Skeleton'
import {shadow} from '#/ui/Style'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {ToolTip} from './ToolTip'

type Props = {
  title: string
  subtitle: string
  color: string
  /** Missing while it is still being loaded. */
  amount?: string
  /** Below the amount. */
  note?: ReactNode
  hint?: string
  /** Half a phone's width: an amount beside the title would have to shrink until nobody can read it. */
  isSlim?: boolean
  onPress: () => void
  children: ReactNode
}

/** A sum, what it is made of, and the way to its list. */
export const SummaryCard = ({title, subtitle, color, amount, note, hint, isSlim, onPress, children}: Props) => (
  <View style={styles.place}>
    <Touchable
      activeOpacity={0.8}
      aria-busy={!amount}
      style={[styles.card, {borderLeftColor: color}]}
      onPress={onPress}
    >
      <View style={isSlim ? styles.slimTop : styles.top}>
        <View style={isSlim ? hint && styles.besideBadge : styles.sum}>
          {amount ? (
            <FitText minimumFontScale={0.3} style={styles.amount}>
              {amount}
            </FitText>
          ) : (
            <Skeleton width="80%" height={26} />
          )}
          {amount ? note : null}
        </View>
        <View style={isSlim ? null : [styles.words, hint ? styles.besideBadge : null]}>
          <Text style={[styles.title, !isSlim && styles.right]}>{title}</Text>
          <Text style={[styles.subtitle, !isSlim && styles.right]}>{subtitle}</Text>
        </View>
      </View>
      {amount ? children : <Skeleton width="100%" height={16} />}
    </Touchable>
    {hint ? <ToolTip text={hint} /> : null}
  </View>
)

const styles = StyleSheet.create({
  place: {flexGrow: 1, flexShrink: 1, flexBasis: '45%', minWidth: '45%'},
  card: {
    flexGrow: 1,
    gap: 12,
    padding: 14,
    borderLeftWidth: 4,
    borderRadius: 12,
    backgroundColor: 'white',
    ...shadow(0.1, 6),
  },
  top: {flexDirection: 'row', justifyContent: 'space-between', gap: 8},
  slimTop: {gap: 4},
  sum: {flex: 1, gap: 4},
  amount: {fontSize: 30, fontWeight: 'bold', color: palette.title},
  words: {flexShrink: 1, maxWidth: '60%', alignItems: 'flex-end'},
  besideBadge: {marginRight: 14},
  title: {fontSize: 14, fontWeight: '600', color: palette.title},
  subtitle: {fontSize: 12, color: palette.quiet},
  right: {textAlign: 'right'},
})
