import {type ReactElement, type RefObject, useCallback, useMemo, useRef} from 'react'
import {FlatList, type FlatListProps, type StyleProp, StyleSheet, type ViewStyle} from 'react-native'
import {keyboardDismissMode} from '#/device/dragHidesKeyboard'
import {useBottomInset} from '#/device/insets'
import {SameRow} from './KeptRow'
import {RowsFromEnd, type RowsProps} from './RowsFromEnd'
import {useRefresh} from './ScreenFrame'
import {useOwnRowInSight} from './useOwnRowInSight'

export type ListProps<Row> = RowsProps<Row> & {
  /** For scrolling to a place. */
  list?: RefObject<FlatList<Row> | null>
  /** The element around each row, in place of a plain view. */
  Cell?: FlatListProps<Row>['CellRendererComponent']
  /** The style of the scroller around the rows. */
  scrollerStyle?: StyleProp<ViewStyle>
  /** How high a row is drawn, where that is certain: then the whole list can be scrolled at once. */
  heightOf?: (row: Row) => number
  /** How many screens of rows are drawn at a time, with the one in view. Rows that hold much do with fewer. */
  screens?: number
  /** Scrolls away above the rows. */
  top?: ReactElement
  /** Scrolls away below the rows. */
  bottom?: ReactElement
  /** Which rows stay under the bar until the next one pushes them off: the headings of sections. */
  headings?: number[]
  /** Pulling the list down does this. */
  onRefresh?: () => Promise<unknown>
  /**
   * A chat: it opens at its end and follows new rows while the reader is there. It takes none of the things above, and
   * the bar below it keeps it off the phone's lower edge.
   */
  fromEnd?: boolean
}

/** Only the rows in view are drawn. It scrolls by itself, in the room that is left: never put it into a `ScrollView`. */
export const LongList = <Row,>({fromEnd, ...props}: ListProps<Row>) =>
  fromEnd ? <RowsFromEnd {...props} /> : <RowsFromStart {...props} />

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
  empty,
  headings,
  onMore,
  onRefresh,
  isOwn,
  style,
}: ListProps<Row>) {
  const room = useBottomInset() + 40
  const refreshControl = useRefresh(onRefresh)
  const draw = useCallback(({item}: {item: Row}) => <SameRow row={item} renderRow={renderRow} />, [renderRow])
  const places = useMemo(() => heightOf && placesOf(rows.map(heightOf)), [rows, heightOf])
  const ownList = useRef<FlatList<Row>>(null)
  const shown = list ?? ownList
  const followEnd = useOwnRowInSight(shown, {rows, rowKey, isOwn})
  return (
    <FlatList
      ref={shown}
      onContentSizeChange={followEnd}
      style={[styles.list, scrollerStyle]}
      contentContainerStyle={[{paddingBottom: room}, style]}
      data={rows}
      keyExtractor={rowKey}
      renderItem={draw}
      CellRendererComponent={Cell}
      getItemLayout={places && ((_, index) => places[index] ?? {index, length: 0, offset: 0})}
      initialNumToRender={12}
      maxToRenderPerBatch={20}
      windowSize={screens}
      updateCellsBatchingPeriod={16}
      ListHeaderComponent={top}
      ListFooterComponent={bottom}
      ListEmptyComponent={empty}
      // The list counts what scrolls away above the rows as its first child.
      stickyHeaderIndices={headings?.map(index => index + (top ? 1 : 0))}
      keyboardDismissMode={keyboardDismissMode}
      keyboardShouldPersistTaps="handled"
      onEndReached={onMore}
      refreshControl={refreshControl}
    />
  )
}

function placesOf(heights: number[]) {
  let offset = 0
  return heights.map((length, index) => {
    offset += length
    return {index, length, offset: offset - length}
  })
}

const styles = StyleSheet.create({list: {flex: 1}})
