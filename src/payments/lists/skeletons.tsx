import type {ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import {palette} from '#/ui/palette'
import {Skeleton} from '#/ui/Skeleton'

/**
 * Announces the whole group as one busy status, labeled "Loading", to assistive technology, as the
 * bars themselves carry no text.
 */
const LoadingList = ({children}: {children: ReactNode}) => (
  <View aria-busy role="status" accessibilityLabel="Loading" style={styles.list}>
    {children}
  </View>
)

/**
 * Each number is both the React key of a card and the factor for its bar widths.
 */
const rows = [0, 1, 2]

/**
 * The bars widen from card to card, so that they look like texts of different lengths: 90 and 110
 * in the first card, 115 and 125 in the second, 140 and 140 in the third.
 */
const Words = ({row}: {row: number}) => (
  <View style={styles.column}>
    <Skeleton width={90 + 25 * row} height={16} />
    <Skeleton width={110 + 15 * row} height={12} />
  </View>
)

/** Shown while subscriptions or payments are loading. */
export const RecordsSkeleton = () => (
  <LoadingList>
    {rows.map(row => (
      <View key={row} style={[styles.card, styles.sides]}>
        <Words row={row} />
        <View style={[styles.column, styles.right]}>
          <Skeleton width={60} height={18} />
          <View style={styles.state}>
            <Skeleton width={10} height={10} from="#E3F9EC" to={palette.green} />
            <Skeleton width={46} height={10} />
          </View>
        </View>
      </View>
    ))}
    <Skeleton width="100%" height={46} />
  </LoadingList>
)

/** Shown while open invoices are loading, including their total and the search field. */
export const InvoicesSkeleton = () => (
  <LoadingList>
    <View style={styles.total}>
      <Skeleton width={140} height={34} />
      <Skeleton width={110} height={12} />
    </View>
    <Skeleton width="100%" height={40} />
    {rows.map(row => (
      <View key={row} style={[styles.card, styles.column]}>
        <View style={styles.sides}>
          <Words row={row} />
          <Skeleton width={60} height={18} />
        </View>
        <View style={styles.sides}>
          <Skeleton width={100} height={10} />
          <Skeleton width={56} height={16} />
        </View>
      </View>
    ))}
  </LoadingList>
)

const styles = StyleSheet.create({
  list: {gap: 12},
  total: {alignItems: 'center', gap: 8, padding: 16, borderRadius: 12, backgroundColor: palette.paleBackground},
  card: {padding: 14, borderWidth: 1, borderColor: palette.border, borderRadius: 12},
  sides: {flexDirection: 'row', justifyContent: 'space-between'},
  column: {gap: 10},
  right: {alignItems: 'flex-end'},
  state: {flexDirection: 'row', alignItems: 'center', gap: 6},
})
