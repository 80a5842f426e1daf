import {type ReactElement, useCallback, useEffect, useMemo, useRef} from 'react'
import {FlatList, type StyleProp, type ViewStyle} from 'react-native'
import {keyboardDismissMode} from '#/device/dragHidesKeyboard'
import {KeptRow} from './KeptRow'

export type RowsProps<Row> = {
  rows: readonly Row[]
  rowKey: (row: Row) => string
  /** Declared outside the screen, or kept by useCallback. */
  renderRow: (row: Row) => ReactElement | null
  /** In place of the rows when there are none. */
  empty?: ReactElement
  /** More rows are wanted: older ones in a chat. */
  onMore?: () => void
  /** Whether the reader wrote a row. The list goes to a new one of theirs, wherever they are. */
  isOwn?: (row: Row) => boolean
  /** The style of the box around the rows. */
  style?: StyleProp<ViewStyle>
}

/** A phone draws a chat upside down: its end is where the list begins. */
export function RowsFromEnd<Row>({rows, rowKey, renderRow, empty, onMore, isOwn, style}: RowsProps<Row>) {
  const list = useRef<FlatList<Row>>(null)
  const draw = useCallback(({item}: {item: Row}) => <KeptRow row={item} renderRow={renderRow} />, [renderRow])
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
      renderItem={draw}
      inverted
      maintainVisibleContentPosition={stayPut}
      initialNumToRender={12}
      maxToRenderPerBatch={20}
      windowSize={11}
      updateCellsBatchingPeriod={16}
      ListEmptyComponent={empty}
      keyboardDismissMode={keyboardDismissMode}
      keyboardShouldPersistTaps="handled"
      onEndReached={onMore}
    />
  )
}

/** Follows new messages while the newest is in view, and else leaves the reader where they are. */
const stayPut = {minIndexForVisible: 0, autoscrollToTopThreshold: 60}
