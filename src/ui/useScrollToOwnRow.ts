import {type RefObject, useEffect, useRef} from 'react'
import type {FlatList} from 'react-native'
import type {RowsProps} from './InvertedList'

/**
 * Scrolls to a row that the user has just added at either end of a list. Returns the list's `onContentSizeChange`
 * callback.
 */
export function useScrollToOwnRow<Row>(
  list: RefObject<FlatList<Row> | null>,
  {rows, rowKey, isOwn}: Pick<RowsProps<Row>, 'rows' | 'rowKey' | 'isOwn'>,
) {
  const previousRows = useRef<readonly Row[]>([])
  const followEndUntil = useRef(0)

  useEffect(() => {
    const previous = previousRows.current
    previousRows.current = rows
    if (previous.length === 0 || rows.length <= previous.length) return
    const isNewAt = (index: number) => {
      const [row, previousRow] = [rows.at(index), previous.at(index)]
      return row && previousRow && rowKey(row) !== rowKey(previousRow) && isOwn?.(row)
    }
    if (isNewAt(0)) list.current?.scrollToOffset({offset: 0})
    if (!isNewAt(-1)) return
    followEndUntil.current = Date.now() + 1000
    list.current?.scrollToEnd({animated: false})
  }, [list, rows, rowKey, isOwn])

  // The last rows are rendered only when the list gets near them, which changes its height. So for a second, each such
  // change scrolls to the end again.
  return (_width: number, height: number) => {
    if (Date.now() < followEndUntil.current) list.current?.scrollToOffset({offset: height, animated: false})
  }
}
