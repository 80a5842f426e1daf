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
  /** Undefined while loading. */
  amount?: string
  /** Shown below the amount. */
  note?: ReactNode
  hint?: string
  /** For a card half as wide as a phone: the amount is above the title, since one row has no room for both. */
  isSlim?: boolean
  onPress: () => void
  children: ReactNode
}

/** A total with its details. Pressing it opens the list of its records. */
export const SummaryCard = ({title, subtitle, color, amount, note, hint, isSlim, onPress, children}: Props) => (
  <View style={styles.place}>
    <Touchable
      activeOpacity={0.8}
      aria-busy={!amount}
      style={[styles.card, {borderLeftColor: color}]}
      onPress={onPress}
    >
      <View style={isSlim ? styles.slimTop : styles.top}>
        <View style={isSlim ? hint && styles.besideHint : styles.sum}>
          {amount ? (
            <FitText minimumFontScale={0.3} style={styles.amount}>
              {amount}
            </FitText>
          ) : (
            <Skeleton width={110} height={34} />
          )}
          {note ? <ReservedSpace isLoaded={Boolean(amount)}>{note}</ReservedSpace> : null}
        </View>
        <View style={isSlim ? null : [styles.words, hint ? styles.besideHint : null]}>
          <Text style={[styles.title, !isSlim && styles.right]}>{title}</Text>
          <Text style={[styles.subtitle, !isSlim && styles.right]}>{subtitle}</Text>
        </View>
      </View>
      <View>
        <ReservedSpace isLoaded={Boolean(amount)}>{children}</ReservedSpace>
        {amount ? null : (
          <View style={styles.placeholder}>
            <Skeleton width="100%" height={12} />
          </View>
        )}
      </View>
    </Touchable>
    {hint ? <ToolTip text={hint} /> : null}
  </View>
)

/** Reserves the space of content that is still loading, so that nothing below moves away from the user's finger. */
const ReservedSpace = ({isLoaded, children}: {isLoaded: boolean; children: ReactNode}) => (
  <View aria-hidden={!isLoaded} style={[styles.reserved, !isLoaded && {opacity: 0}]}>
    {children}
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
  amount: {fontSize: 30, fontWeight: 'bold', color: palette.cardTitle},
  reserved: {gap: 12},
  placeholder: {position: 'absolute', top: 0, left: 0, right: 0},
  words: {flexShrink: 1, maxWidth: '60%', alignItems: 'flex-end'},
  // Keeps the text away from the hint's badge in the upper right corner.
  besideHint: {marginRight: 14},
  title: {fontSize: 14, fontWeight: '600', color: palette.cardTitle},
  subtitle: {fontSize: 12, color: palette.cardTextMuted},
  right: {textAlign: 'right'},
})
