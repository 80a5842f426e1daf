import {type CSSProperties, Fragment, useEffectEvent, useLayoutEffect, useMemo, useRef, useState} from 'react'
import {StyleSheet, View} from 'react-native'
import type {RowsProps} from './RowsFromEnd'

/** How many rows are drawn at first, and how many more each time that the reader comes near the oldest of them. */
const portion = 40
const near = 1000

/**
 * Upside down, as on phones, wheels, keys and screen readers would go backwards in some browsers. Here the rows stand in
 * their own order, and the list keeps its place whatever grows above or below: its end, or else the first row in view.
 */
export function RowsFromEnd<Row>({rows, rowKey, renderRow, empty, onMore, isOwn, style}: RowsProps<Row>) {
  const scroller = useRef<HTMLDivElement>(null)
  const place = useRef<{row: HTMLElement; top: number}>(undefined)

  const [oldest, setOldest] = useState<string>()
  const known = rows.findIndex(row => rowKey(row) === oldest)
  const start = known < 0 ? Math.max(0, rows.length - portion) : known
  const first = rows[start]
  if (known < 0 && first) setOldest(rowKey(first))

  const drawMore = useEffectEvent(() => {
    if (!scroller.current || scroller.current.scrollTop > near) return
    const next = rows[Math.max(0, start - portion)]
    if (start > 0 && next) setOldest(rowKey(next))
    else onMore?.()
  })

  const count = useRef(rows.length)
  useLayoutEffect(() => {
    const newest = rows.at(-1)
    if (rows.length > count.current && newest && isOwn?.(newest)) place.current = undefined
    count.current = rows.length
  }, [rows, isOwn])

  useLayoutEffect(() => {
    const box = scroller.current
    const content = box?.firstElementChild
    if (!box || !content) return

    const remember = () => {
      const {scrollTop, scrollHeight, clientHeight} = box
      // Below another screen it has no height.
      if (clientHeight === 0) return
      const isAtEnd = scrollHeight - clientHeight - scrollTop < 60
      const row = ([...content.children] as HTMLElement[]).find(
        ({offsetTop, offsetHeight}) => offsetTop + offsetHeight > scrollTop,
      )
      place.current = row && !isAtEnd ? {row, top: row.offsetTop - scrollTop} : undefined
      drawMore()
    }
    const keep = () => {
      if (box.clientHeight === 0) return
      const {row, top = 0} = place.current ?? {}
      if (!row) box.scrollTop = box.scrollHeight
      else if (row.isConnected) box.scrollTop = row.offsetTop - top
      drawMore()
    }
    box.addEventListener('scroll', remember, {passive: true})
    const sizes = new ResizeObserver(keep)
    sizes.observe(box)
    sizes.observe(content)
    return () => {
      box.removeEventListener('scroll', remember)
      sizes.disconnect()
    }
  }, [])

  const drawn = useMemo(
    () => rows.slice(start).map(row => <Fragment key={rowKey(row)}>{renderRow(row)}</Fragment>),
    [rows, start, rowKey, renderRow],
  )
  return (
    // biome-ignore lint/a11y/noNoninteractiveTabindex: keys scroll it
    <div ref={scroller} role="log" tabIndex={0} style={scrollerStyle}>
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
  // Browsers that keep places by themselves would do it a second time.
  overflowAnchor: 'none',
}

const styles = StyleSheet.create({content: {flexGrow: 1, flexShrink: 0, justifyContent: 'flex-end'}})
