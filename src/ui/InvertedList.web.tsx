import {type CSSProperties, useEffectEvent, useLayoutEffect, useMemo, useRef, useState} from 'react'
import {StyleSheet, View} from 'react-native'
import type {RowsProps} from './InvertedList'
import {MemoRow} from './MemoRow'

/** Number of rows that are rendered at first, and added whenever the user scrolls near the oldest one. */
const portion = 40
const near = 1000

/**
 * A list that starts at its end, for chats. Not inverted as on phones: in some browsers, the wheel, keys and screen
 * readers would go backwards. Instead the rows are in normal order, and the list restores its scroll position whenever
 * something above or below changes: the end, or otherwise the first visible row.
 */
export function InvertedList<Row>({rows, rowKey, renderRow, empty, onMore, isOwn, style}: RowsProps<Row>) {
  const scroller = useRef<HTMLDivElement>(null)
  const place = useRef<{row: HTMLElement; top: number}>(undefined)

  const [oldest, setOldest] = useState<string>()
  const known = rows.findIndex(row => rowKey(row) === oldest)
  const start = known < 0 ? Math.max(0, rows.length - portion) : known
  const first = rows[start]
  if (known < 0 && first) setOldest(rowKey(first))

  const asked = useRef<string>(undefined)
  const drawMore = (box: HTMLElement) => {
    if (box.scrollTop > near) return
    const next = rows[Math.max(0, start - portion)]
    if (start > 0 && next) return setOldest(rowKey(next))
    // Requests more only once for the same rows.
    if (asked.current !== oldest) onMore?.()
    asked.current = oldest
  }

  /** Stores the scroll position. Below another screen the list has no height; such events are ignored. */
  const remember = useEffectEvent((box: HTMLElement) => {
    const {scrollTop, scrollHeight, clientHeight} = box
    if (clientHeight === 0) return
    const isAtEnd = scrollHeight - clientHeight - scrollTop < 60
    const row = ([...(box.firstElementChild?.children ?? [])] as HTMLElement[]).find(
      ({offsetTop, offsetHeight}) => offsetTop + offsetHeight > scrollTop,
    )
    place.current = row && !isAtEnd ? {row, top: row.offsetTop - scrollTop} : undefined
    drawMore(box)
  })
  const keepPlace = useEffectEvent((box: HTMLElement) => {
    if (box.clientHeight === 0) return
    const {row, top = 0} = place.current ?? {}
    if (!row) box.scrollTop = box.scrollHeight
    else if (row.isConnected) box.scrollTop = row.offsetTop - top
    drawMore(box)
  })

  const count = useRef(rows.length)
  // biome-ignore lint/correctness/useExhaustiveDependencies: it follows what is drawn.
  useLayoutEffect(() => {
    const newest = rows.at(-1)
    if (rows.length > count.current && newest && isOwn?.(newest)) place.current = undefined
    count.current = rows.length
    if (scroller.current) keepPlace(scroller.current)
  }, [rows, start])

  useLayoutEffect(() => {
    const box = scroller.current
    if (!box?.firstElementChild) return
    const scrolled = () => remember(box)
    box.addEventListener('scroll', scrolled, {passive: true})
    // The size changes when images load and when the keyboard opens.
    const sizes = new ResizeObserver(() => keepPlace(box))
    sizes.observe(box)
    sizes.observe(box.firstElementChild)
    return () => {
      box.removeEventListener('scroll', scrolled)
      sizes.disconnect()
    }
  }, [])

  const drawn = useMemo(
    () => rows.slice(start).map(row => <MemoRow key={rowKey(row)} row={row} renderRow={renderRow} />),
    [rows, start, rowKey, renderRow],
  )
  return (
    // biome-ignore lint/a11y/noNoninteractiveTabindex: keys scroll it
    <div ref={scroller} role="log" aria-label="Messages" tabIndex={0} style={scrollerStyle}>
      <View style={[styles.content, style]}>{drawn.length ? drawn : empty}</View>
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
