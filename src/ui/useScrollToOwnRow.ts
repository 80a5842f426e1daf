import {type RefObject, useEffect, useRef} from 'react'
import type {FlatList} from 'react-native'
import type {RowsProps} from './InvertedList'

/** Scrolls to a row that the user has just added at either end of a list. */
export function useScrollToOwnRow<Row>(
  list: RefObject<FlatList<Row> | null>,
  {rows, rowKey, isOwn}: Pick<RowsProps<Row>, 'rows' | 'rowKey' | 'isOwn'>,
) {
  const known = useRef<readonly Row[]>([])
  const followsUntil = useRef(0)

  useEffect(() => {
    const before = known.current
    known.current = rows
    if (before.length === 0 || rows.length <= before.length) return
    const isNewAt = (index: number) => {
      const [row, earlier] = [rows.at(index), before.at(index)]
      return row && earlier && rowKey(row) !== rowKey(earlier) && isOwn?.(row)
    }
    if (isNewAt(0)) list.current?.scrollToOffset({offset: 0})
    if (!isNewAt(-1)) return
    followsUntil.current = Date.now() + 1000
    list.current?.scrollToEnd({animated: false})
  }, [list, rows, rowKey, isOwn])

  /**
   * Rows are rendered only as the list gets near them, which moves its end. So the list keeps following it for a
   * moment.
   */
  return (_width: number, height: number) => {
    if (Date.now() < followsUntil.current) list.current?.scrollToOffset({offset: height, animated: false})
  }
}
