import {type CSSProperties, useEffectEvent, useLayoutEffect, useMemo, useRef, useState} from 'react'
import {StyleSheet, View} from 'react-native'
import type {RowsProps} from './InvertedList'
import {DeepMemoRow} from './memoRows'

/** Number of rows that are rendered at first, and added whenever the user scrolls near the oldest one. */
const batchSize = 40
/** Older rows are rendered once the upper end is closer than this, in pixels. */
const loadDistance = 1000

/**
 * A list that starts at its end, for chats. Phones use an inverted `FlatList` for this. In some browsers, the wheel,
 * the arrow keys and screen readers would go through such a list backwards. So here the rows are in normal order, and
 * the list corrects its scroll position whenever its rows or its size change:
 * - If the user is at the end, the list stays there.
 * - Otherwise the first visible row stays in place.
 */
export function InvertedList<Row>({rows, rowKey, renderRow, emptyView, onMore, isOwn, style}: RowsProps<Row>) {
  const scroller = useRef<HTMLDivElement>(null)
  /** The first visible row, and its distance from the upper edge. Undefined while the user is at the end. */
  const anchor = useRef<{row: HTMLElement; top: number}>(undefined)

  const [oldestKey, setOldestKey] = useState<string>()
  const oldestIndex = rows.findIndex(row => rowKey(row) === oldestKey)
  const start = oldestIndex < 0 ? Math.max(0, rows.length - batchSize) : oldestIndex
  const first = rows[start]
  if (oldestIndex < 0 && first) setOldestKey(rowKey(first))

  const requestedFor = useRef<string>(undefined)
  const renderMore = (box: HTMLElement) => {
    if (box.scrollTop > loadDistance) return
    const next = rows[Math.max(0, start - batchSize)]
    if (start > 0 && next) return setOldestKey(rowKey(next))
    // Doesn't request older rows again until some have arrived.
    if (requestedFor.current !== oldestKey) onMore?.()
    requestedFor.current = oldestKey
  }

  /** Stores the scroll position. While another screen covers the list, it has no height, and its events are ignored. */
  const saveAnchor = useEffectEvent((box: HTMLElement) => {
    const {scrollTop, scrollHeight, clientHeight} = box
    if (clientHeight === 0) return
    const isAtEnd = scrollHeight - clientHeight - scrollTop < 60
    const row = ([...(box.firstElementChild?.children ?? [])] as HTMLElement[]).find(
      ({offsetTop, offsetHeight}) => offsetTop + offsetHeight > scrollTop,
    )
    anchor.current = row && !isAtEnd ? {row, top: row.offsetTop - scrollTop} : undefined
    renderMore(box)
  })
  const restorePosition = useEffectEvent((box: HTMLElement) => {
    if (box.clientHeight === 0) return
    const {row, top = 0} = anchor.current ?? {}
    if (!row) box.scrollTop = box.scrollHeight
    else if (row.isConnected) box.scrollTop = row.offsetTop - top
    renderMore(box)
  })

  const count = useRef(rows.length)
  // biome-ignore lint/correctness/useExhaustiveDependencies: restores the position when other rows are rendered.
  useLayoutEffect(() => {
    const newest = rows.at(-1)
    // A new message by the user scrolls the list to its end.
    if (rows.length > count.current && newest && isOwn?.(newest)) anchor.current = undefined
    count.current = rows.length
    if (scroller.current) restorePosition(scroller.current)
  }, [rows, start])

  useLayoutEffect(() => {
    const box = scroller.current
    if (!box?.firstElementChild) return
    const handleScroll = () => saveAnchor(box)
    box.addEventListener('scroll', handleScroll, {passive: true})
    // The size changes when images load and when the keyboard opens.
    const observer = new ResizeObserver(() => restorePosition(box))
    observer.observe(box)
    observer.observe(box.firstElementChild)
    return () => {
      box.removeEventListener('scroll', handleScroll)
      observer.disconnect()
    }
  }, [])

  const renderedRows = useMemo(
    () => rows.slice(start).map(row => <DeepMemoRow key={rowKey(row)} row={row} renderRow={renderRow} />),
    [rows, start, rowKey, renderRow],
  )
  return (
    // biome-ignore lint/a11y/noNoninteractiveTabindex: the arrow keys scroll the list only if it can get the focus
    <div ref={scroller} role="log" aria-label="Messages" tabIndex={0} style={scrollerStyle}>
      <View style={[styles.content, style]}>{renderedRows.length ? renderedRows : emptyView}</View>
    </div>
  )
}

const scrollerStyle: CSSProperties = {
  flex: '1 1 0',
  minHeight: 0,
  display: 'flex',
  flexDirection: 'column',
  overflowY: 'auto',
  // Turns off the browser's own scroll anchoring, which would correct the position a second time.
  overflowAnchor: 'none',
}

const styles = StyleSheet.create({content: {flexGrow: 1, flexShrink: 0, justifyContent: 'flex-end'}})
