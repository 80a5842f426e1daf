import {type ReactElement, type Ref, useCallback, useMemo} from 'react'
import {FlatList, type StyleProp, StyleSheet, type ViewStyle} from 'react-native'
import {keyboardDismissMode} from '#/device/dragHidesKeyboard'
import {useBottomInset} from '#/device/insets'
import {useRefresh} from './ScreenFrame'

export type ListProps<Row> = {
  /** For scrolling to a place. */
  list?: Ref<FlatList<Row>>
  rows: readonly Row[]
  rowKey: (row: Row) => string
  /** Declared outside the screen, or kept by useCallback. */
  renderRow: (row: Row) => ReactElement | null
  /** How high a row is drawn, where that is certain: then the whole list can be scrolled at once. */
  heightOf?: (row: Row) => number
  /** Scrolls away above the rows. */
  top?: ReactElement
  /** The same below them. */
  bottom?: ReactElement
  /** In place of the rows when there are none. */
  empty?: ReactElement
  /** Which rows stay under the bar until the next one pushes them off: the headings of sections. */
  headings?: number[]
  /** A chat: it opens at its end and follows new rows while the reader is there. */
  fromEnd?: boolean
  /** More rows are wanted: older ones in a chat. */
  onMore?: () => void
  /** Pulling the list down does this. */
  onRefresh?: () => Promise<unknown>
  /** Of the box around the rows. */
  style?: StyleProp<ViewStyle>
}

/** Only the rows in view are drawn. It scrolls by itself, in the room that is left: never put it into a `ScrollView`. */
export function LongList<Row>({
  list,
  rows,
  rowKey,
  renderRow,
  heightOf,
  top,
  bottom,
  empty,
  headings,
  fromEnd,
  onMore,
  onRefresh,
  style,
}: ListProps<Row>) {
  const room = useBottomInset() + (fromEnd ? 0 : 40)
  const refreshControl = useRefresh(onRefresh)
  const draw = useCallback(({item}: {item: Row}) => renderRow(item), [renderRow])
  // A chat is drawn upside down: its end is where the list begins.
  const data = useMemo(() => (fromEnd ? rows.toReversed() : rows), [fromEnd, rows])
  const places = useMemo(() => heightOf && placesOf(data.map(heightOf)), [data, heightOf])
  return (
    <FlatList
      ref={list}
      style={styles.list}
      contentContainerStyle={[fromEnd ? {paddingTop: room} : {paddingBottom: room}, style]}
      data={data}
      keyExtractor={rowKey}
      renderItem={draw}
      getItemLayout={places && ((_, index) => places[index] ?? {index, length: 0, offset: 0})}
      inverted={fromEnd}
      maintainVisibleContentPosition={fromEnd ? stayPut : undefined}
      initialNumToRender={12}
      maxToRenderPerBatch={20}
      windowSize={11}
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

/** Follows new messages while the newest is in view, and else leaves the reader where they are. */
const stayPut = {minIndexForVisible: 0, autoscrollToTopThreshold: 60}

const styles = StyleSheet.create({list: {flex: 1}})
