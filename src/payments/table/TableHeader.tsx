/*
 * Draws the table's header: a checkbox that selects all rows, then a button for each column, with
 * an arrow on the one that the table is sorted by. It neither sorts nor selects anything itself.
 * Presses go to the parent, which passes the new order and selection back as props.
 */
import {StyleSheet, View} from 'react-native'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {CheckboxIcon} from './CheckboxIcon'
import {columnWidths} from './layout'
import type {Column, Direction} from './sortRows'

/**
 * The order of the keys is the order of the columns on the screen, so it has to agree with the
 * order of the cells in the rows.
 */
const titles: Record<Column, string> = {
  account: 'Account',
  paymentProfile: 'Payment Profile',
  paymentMethod: 'Payment Method',
  subscriptions: 'Subscriptions',
  outstanding: 'Open Invoices',
  overdue: 'Overdue Invoices',
}
/**
 * Read out by screen readers after the title of the sorted column, as in "Account, sorted
 * ascending", since the arrow alone has no text.
 */
const orders: Record<Direction, string> = {asc: 'sorted ascending', desc: 'sorted descending'}
/**
 * `Object.keys` keeps the order in which the keys are written above. The cast is needed because it
 * is typed as returning plain strings.
 */
const columns = Object.keys(titles) as Column[]

type Props = {
  sortBy: Column
  direction: Direction
  /**
   * Gets only the column. The parent works out the direction, by comparing it with the column
   * sorted by before.
   */
  onSort: (column: Column) => void
  /** Whether all billable rows are selected. */
  areAllSelected: boolean | 'mixed'
  onToggleAll: () => void
}

/** The column titles. Pressing one sorts by that column, pressing it again reverses the order. */
export const TableHeader = ({sortBy, direction, onSort, areAllSelected, onToggleAll}: Props) => (
  <View style={styles.header}>
    <Touchable
      accessibilityRole="checkbox"
      accessibilityLabel="Select all"
      aria-checked={areAllSelected}
      style={styles.select}
      onPress={onToggleAll}
    >
      <CheckboxIcon isChecked={areAllSelected} />
    </Touchable>
    {columns.map(column => (
      <Touchable
        key={column}
        accessibilityLabel={column === sortBy ? `${titles[column]}, ${orders[direction]}` : undefined}
        style={[styles.cell, {width: columnWidths[column]}]}
        onPress={() => onSort(column)}
      >
        <Text style={styles.title}>{titles[column]}</Text>
        {column === sortBy ? (
          <Icon
            set="MaterialIcons"
            name={direction === 'asc' ? 'arrow-upward' : 'arrow-downward'}
            size={16}
            color={palette.cardTitle}
          />
        ) : null}
      </Touchable>
    ))}
  </View>
)

/**
 * Exported so that other layout code can rely on the height without measuring the header. The
 * style below uses the same constant, which keeps the two equal.
 */
export const headerHeight = 48

/**
 * The widths come from `columnWidths`, for the checkbox as well as for the titles. The padding of
 * a cell lies within its width, so it doesn't shift the columns.
 */
const styles = StyleSheet.create({
  header: {
    height: headerHeight,
    flexDirection: 'row',
    borderBottomWidth: 1,
    borderBottomColor: palette.border,
    backgroundColor: palette.paleBackground,
  },
  select: {width: columnWidths.select, alignItems: 'center', justifyContent: 'center'},
  cell: {flexDirection: 'row', alignItems: 'center', gap: 2, paddingHorizontal: 12},
  title: {fontSize: 13, fontWeight: '600', color: palette.cardText},
})
