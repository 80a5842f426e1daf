import {type ReactElement, type RefObject, useCallback, useMemo, useRef} from 'react'
import {FlatList, type FlatListProps, type StyleProp, StyleSheet, type ViewStyle} from 'react-native'
import {useBottomInset} from '#/device/insets'
import {keyboardDismissMode} from '#/device/keyboardDismissMode'
import {InvertedList, type RowsProps} from './InvertedList'
import {ShallowMemoRow} from './memoRows'
import {useRefresh} from './ScreenFrame'
import {useScrollToOwnRow} from './useScrollToOwnRow'

export type ListProps<Row> = RowsProps<Row> & {
  /** For scrolling to a position. */
  list?: RefObject<FlatList<Row> | null>
  /** The element around each row, instead of a plain view. */
  Cell?: FlatListProps<Row>['CellRendererComponent']
  /** Style of the scroll view. */
  scrollerStyle?: StyleProp<ViewStyle>
  /** The exact height of a row. With this, the list can scroll to any row without rendering those above. */
  heightOf?: (row: Row) => number
  /** Number of screen heights to render, including the visible one. Use fewer for complex rows. */
  screens?: number
  /** Rendered above the rows; scrolls along. */
  top?: ReactElement
  /** Rendered below the rows; scrolls along. */
  bottom?: ReactElement
  /** Indexes of rows that stick to the top until the next one pushes them away, such as section headings. */
  headings?: number[]
  /** Called when the list is pulled down. */
  onRefresh?: () => Promise<unknown>
  /**
   * For chats: the list opens at its end and follows new rows while the end is in view. Of the other props, only those
   * of `RowsProps` have an effect then. The list adds no padding at the lower edge of the screen, since a bar is
   * expected there.
   */
  inverted?: boolean
}

/**
 * A virtualised list: only rows near the visible area are rendered. It scrolls by itself in the remaining space, so
 * never put it into a `ScrollView`.
 */
export const LongList = <Row,>({inverted, ...props}: ListProps<Row>) =>
  inverted ? <InvertedList {...props} /> : <RowsFromStart {...props} />

function RowsFromStart<Row>({
  list,
  rows,
  rowKey,
  renderRow,
  Cell,
  scrollerStyle,
  heightOf,
  screens = 11,
  top,
  bottom,
  emptyView,
  headings,
  onMore,
  onRefresh,
  isOwn,
  style,
}: ListProps<Row>) {
  const paddingBottom = useBottomInset() + 40
  const refreshControl = useRefresh(onRefresh)
  // `ShallowMemoRow` re-renders a row only if it has become another object.
  const renderItem = useCallback(
    ({item}: {item: Row}) => <ShallowMemoRow row={item} renderRow={renderRow} />,
    [renderRow],
  )
  const itemLayouts = useMemo(() => heightOf && itemLayoutsOf(rows.map(heightOf)), [rows, heightOf])
  const defaultRef = useRef<FlatList<Row>>(null)
  const listRef = list ?? defaultRef
  // Scrolls to a row that the user has just added. If it is the last one, `followEnd` keeps it in view.
  const followEnd = useScrollToOwnRow(listRef, {rows, rowKey, isOwn})
  return (
    <FlatList
      ref={listRef}
      onContentSizeChange={followEnd}
      style={[styles.list, scrollerStyle]}
      contentContainerStyle={[{paddingBottom}, style]}
      data={rows}
      keyExtractor={rowKey}
      renderItem={renderItem}
      CellRendererComponent={Cell}
      getItemLayout={itemLayouts && ((_, index) => itemLayouts[index] ?? {index, length: 0, offset: 0})}
      initialNumToRender={12}
      maxToRenderPerBatch={20}
      windowSize={screens}
      updateCellsBatchingPeriod={16}
      ListHeaderComponent={top}
      ListFooterComponent={bottom}
      ListEmptyComponent={emptyView}
      // The header counts as the first row.
      stickyHeaderIndices={headings?.map(index => index + (top ? 1 : 0))}
      keyboardDismissMode={keyboardDismissMode}
      keyboardShouldPersistTaps="handled"
      onEndReached={onMore}
      refreshControl={refreshControl}
    />
  )
}

function itemLayoutsOf(heights: number[]) {
  let offset = 0
  return heights.map((length, index) => {
    offset += length
    return {index, length, offset: offset - length}
  })
}

const styles = StyleSheet.create({list: {flex: 1}})
