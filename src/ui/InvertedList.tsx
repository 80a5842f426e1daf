import {type ReactElement, useCallback, useEffect, useMemo, useRef} from 'react'
import {FlatList, type StyleProp, type ViewStyle} from 'react-native'
import {keyboardDismissMode} from '#/device/keyboardDismissMode'
import {DeepMemoRow} from './memoRows'

export type RowsProps<Row> = {
  rows: readonly Row[]
  rowKey: (row: Row) => string
  /** Declared outside the component, or memoised with useCallback. */
  renderRow: (row: Row) => ReactElement | null
  /** Rendered if there are no rows. */
  emptyView?: ReactElement
  /** Called when more rows are needed: in a chat, older ones. */
  onMore?: () => void
  /** Whether the user wrote this row. When such a row is added, the list scrolls to it from any position. */
  isOwn?: (row: Row) => boolean
  /** Style of the container around the rows. */
  style?: StyleProp<ViewStyle>
}

/** A list that starts at its end, for chats. On phones this is an inverted `FlatList`. */
export function InvertedList<Row>({rows, rowKey, renderRow, emptyView, onMore, isOwn, style}: RowsProps<Row>) {
  const list = useRef<FlatList<Row>>(null)
  const renderItem = useCallback(({item}: {item: Row}) => <DeepMemoRow row={item} renderRow={renderRow} />, [renderRow])
  const data = useMemo(() => rows.toReversed(), [rows])

  const count = useRef(rows.length)
  useEffect(() => {
    const [newest] = data
    const isNew = data.length > count.current
    count.current = data.length
    if (isNew && newest && isOwn?.(newest)) list.current?.scrollToOffset({offset: 0})
  }, [data, isOwn])

  return (
    <FlatList
      ref={list}
      style={{flex: 1}}
      contentContainerStyle={style}
      data={data}
      keyExtractor={rowKey}
      renderItem={renderItem}
      inverted
      maintainVisibleContentPosition={scrollAnchoring}
      initialNumToRender={12}
      maxToRenderPerBatch={20}
      windowSize={11}
      updateCellsBatchingPeriod={16}
      ListEmptyComponent={emptyView}
      keyboardDismissMode={keyboardDismissMode}
      keyboardShouldPersistTaps="handled"
      onEndReached={onMore}
    />
  )
}

/** Follows new messages while the newest one is in view. Otherwise keeps the scroll position. */
const scrollAnchoring = {minIndexForVisible: 0, autoscrollToTopThreshold: 60}
