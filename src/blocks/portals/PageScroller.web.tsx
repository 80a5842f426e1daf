import {
  Children,
  type CSSProperties,
  useEffect,
  useEffectEvent,
  useImperativeHandle,
  useRef,
  type WheelEvent,
} from 'react'
import {Glob} from '#/services/Glob'
import {useWhen} from '#/ui/useWhen'
import type {PageScrollerProps} from './PageScroller'

const {width} = Glob.get('dimensions')

/**
 * Horizontal pages, which can also be turned with the mouse wheel. The current page is read on every scroll event,
 * since not all browsers report the end of a scroll.
 */
export function PageScroller({ref, children, onPageChange, resetKey}: PageScrollerProps) {
  const scroller = useRef<HTMLDivElement>(null)
  useImperativeHandle(
    ref,
    () => ({turnTo: page => scroller.current?.scrollTo({left: page * width, behavior: 'smooth'})}),
    [],
  )
  useWhen(resetKey, () => scroller.current?.scrollTo({left: 0, behavior: 'instant'}))

  const reportPage = () => {
    const {clientWidth = 0, scrollLeft = 0} = scroller.current ?? {}
    // The width is 0 while another screen covers the pages.
    if (clientWidth > 0) onPageChange?.(Math.round(scrollLeft / width))
  }
  // Reads the current page again when the pages reappear, since they may still have been sliding when they were
  // covered.
  const onResize = useEffectEvent(reportPage)
  useEffect(() => {
    const observer = new ResizeObserver(() => onResize())
    if (scroller.current) observer.observe(scroller.current)
    return () => observer.disconnect()
  }, [])

  const lastWheel = useRef(0)

  const onWheel = ({currentTarget, target, deltaX, deltaY, timeStamp}: WheelEvent<HTMLElement>) => {
    if ([...currentTarget.children].some(page => page.contains(target as Node) && scrollsVertically(page))) return
    // One turn of the wheel causes many events, and should turn only one page.
    const isSameTurn = timeStamp - lastWheel.current < 150
    lastWheel.current = timeStamp
    if (isSameTurn || Math.abs(deltaY) <= Math.abs(deltaX)) return
    currentTarget.scrollBy({left: Math.sign(deltaY) * width, behavior: 'smooth'})
  }

  return (
    <div ref={scroller} style={pages} onScroll={reportPage} onWheel={onWheel}>
      {Children.map(children, page => (
        <div style={snapping}>{page}</div>
      ))}
    </div>
  )
}

/** Whether the content is taller than the page, as in very low windows. The wheel then scrolls it vertically. */
const scrollsVertically = ({scrollHeight, clientHeight}: Element) => scrollHeight > clientHeight + 1

const pages: CSSProperties = {
  display: 'flex',
  width: '100%',
  height: '100%',
  overflowX: 'auto',
  overflowY: 'hidden',
  scrollSnapType: 'x mandatory',
  scrollbarWidth: 'none',
}
const snapping: CSSProperties = {
  display: 'flex',
  flexShrink: 0,
  scrollSnapAlign: 'start',
  scrollSnapStop: 'always',
  overflowY: 'auto',
  scrollbarWidth: 'none',
}
