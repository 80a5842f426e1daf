import {type ReactElement, type RefObject, useCallback, useMemo} from 'react'
import {ActivityIndicator, type FlatList, StyleSheet, View} from 'react-native'
import {Database} from '#/services/Database'
import {appColorOnWhite} from '#/ui/appColors'
import {palette} from '#/ui/palette'
import {type Reading, useLive} from '#/ui/reading'
import {Text} from '#/ui/Text'
import {WideList} from '#/ui/WideList'
import {BillingTableRow, heightOfRow, type LoadState} from './BillingTableRow'
import type {BillingRow} from './billingRows'
import {isChildWithPayer} from './filterRows'
import {contentWidth, isPaged, margin, tableWidth} from './layout'
import type {Column, Direction} from './sortRows'
import {headerHeight, TableHeader} from './TableHeader'
import type {Readings} from './useBillingData'
import type {RowActions} from './useRowActions'

type Props = {
  list: RefObject<FlatList<TableEntry> | null>
  rows: BillingRow[]
  readings: Readings
  /** A reload has just begun. The table shows that for a moment, even if the data arrives sooner. */
  isReloading: boolean
  sorting: {column: Column; direction: Direction}
  onSort: (column: Column) => void
  selectedIDs: ReadonlySet<number>
  onToggleAll: () => void
  /** Keys of the expanded rows. */
  expandedKeys: ReadonlySet<string>
  actions: RowActions
  /** Content above the table, which scrolls with it. */
  top: ReactElement
}

/** Entries of the list that aren't billing rows. */
type PlaceholderRow = 'header' | 'loading' | 'spacer' | 'nothing'

export type TableEntry = BillingRow | PlaceholderRow

const keyOf = (row: TableEntry) => (typeof row === 'string' ? row : row.key)

function loadState(...readings: Reading<unknown>[]): LoadState {
  if (readings.some(({isLoading}) => isLoading)) return 'loading'
  return readings.some(({failure}) => failure) ? 'failed' : 'loaded'
}

/**
 * The table, with `top` above it. Both are parts of one virtualised list. So only rows near the visible area are
 * rendered, and the column titles stay visible.
 */
export function BillingTable({
  rows,
  readings,
  isReloading,
  sorting,
  onSort,
  selectedIDs,
  onToggleAll,
  ...otherProps
}: Props) {
  const {list, expandedKeys, actions, top} = otherProps
  const discount = useLive(show => Database.subscribeToCommerce(show), []).value?.config?.achDiscount
  const bankDiscount = (discount?.enabled && discount.percent) || 0
  const isLoading = isReloading || readings.children.isLoading

  const paymentMethods = loadState(readings.paymentMethods)
  const subscriptions = loadState(readings.subscriptions)
  const amounts = loadState(readings.unpaidInvoices, readings.payments)
  // While the members reload, the old ones stay visible.
  const haveProfilesLoaded = readings.members.value !== undefined && readings.payers.value !== undefined
  const profiles = haveProfilesLoaded ? 'loaded' : loadState(readings.members, readings.payers)
  const columnStates = useMemo(
    () => ({profiles, paymentMethods, subscriptions, amounts}),
    [profiles, paymentMethods, subscriptions, amounts],
  )
  const isComplete = Object.values(readings).every(reading => loadState(reading) === 'loaded')

  const entries = useMemo((): TableEntry[] => {
    if (isLoading) return ['loading', 'spacer']
    return rows.length > 0 || !isComplete ? ['header', ...rows] : ['header', 'nothing']
  }, [isLoading, isComplete, rows])

  const heightOf = useCallback(
    (row: TableEntry) => {
      if (row === 'header') return headerHeight
      // As high as the table was, so that the scroll position doesn't change while it loads.
      if (row === 'spacer') return rows.reduce((sum, each) => sum + heightOfRow(each, expandedKeys.has(each.key)), 0)
      return typeof row === 'string' ? messageHeight : heightOfRow(row, expandedKeys.has(row.key))
    },
    [rows, expandedKeys],
  )
  const billable = useMemo(() => rows.filter(isChildWithPayer), [rows])
  const count = billable.filter(({child}) => child && selectedIDs.has(child.id)).length
  const areAllSelected = count > 0 && (count === billable.length || 'mixed')

  const renderRow = (row: TableEntry) => {
    if (row === 'header') {
      const {column, direction} = sorting
      return <TableHeader {...{sortBy: column, direction, onSort, areAllSelected, onToggleAll}} />
    }
    if (row === 'loading') return <Loading />
    if (row === 'spacer') return <View style={[styles.spacer, {height: heightOf(row)}]} />
    if (row === 'nothing') return <Text style={[styles.message, styles.nothing]}>No billing data found</Text>
    return (
      <BillingTableRow
        row={row}
        columnStates={columnStates}
        isSelected={row.child && row.payer ? selectedIDs.has(row.child.id) : false}
        isExpanded={expandedKeys.has(row.key)}
        bankDiscount={bankDiscount}
        actions={actions}
      />
    )
  }
  return (
    <WideList
      list={list}
      rowWidth={tableWidth}
      width={contentWidth}
      margin={margin}
      // If not all columns fit, the table is divided into pages, and horizontal scrolling stops at whole pages.
      isPaged={isPaged}
      top={top}
      rows={entries}
      rowKey={keyOf}
      renderRow={renderRow}
      heightOf={heightOf}
      // Renders only five screen heights of rows, since the rows are complex.
      screens={5}
      // The row with the column titles stays visible.
      headings={[0]}
    />
  )
}

const Loading = () => (
  <View style={[styles.message, styles.loading]}>
    <ActivityIndicator aria-hidden size="large" color={appColorOnWhite()} />
    <Text style={styles.text}>Loading billing data...</Text>
  </View>
)

const messageHeight = 180

const styles = StyleSheet.create({
  message: {width: contentWidth, height: messageHeight, backgroundColor: 'white'},
  loading: {alignItems: 'center', justifyContent: 'center', gap: 12},
  text: {fontSize: 16, color: palette.cardTextMuted},
  nothing: {paddingTop: 60, fontSize: 16, textAlign: 'center', color: palette.cardTextMuted},
  spacer: {backgroundColor: 'white'},
})
