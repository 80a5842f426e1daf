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

/** A finger turns the pages, and so does a mouse's wheel: a browser has no event for a scroll that came to rest. */
export function PageScroller({ref, children, onTurn, found}: PageScrollerProps) {
  const scroller = useRef<HTMLDivElement>(null)
  useImperativeHandle(
    ref,
    () => ({turnTo: page => scroller.current?.scrollTo({left: page * width, behavior: 'smooth'})}),
    [],
  )
  useWhen(found, () => scroller.current?.scrollTo({left: 0, behavior: 'instant'}))

  const tell = () => {
    const {clientWidth = 0, scrollLeft = 0} = scroller.current ?? {}
    // Below another screen the pages have no place.
    if (clientWidth > 0) onTurn?.(Math.round(scrollLeft / width))
  }
  // They may still have slid when that screen came, and are elsewhere once it goes.
  const shown = useEffectEvent(tell)
  useEffect(() => {
    const observer = new ResizeObserver(() => shown())
    if (scroller.current) observer.observe(scroller.current)
    return () => observer.disconnect()
  }, [])

  const lastWheel = useRef(0)

  const turn = ({currentTarget, target, deltaX, deltaY, timeStamp}: WheelEvent<HTMLElement>) => {
    if ([...currentTarget.children].some(page => page.contains(target as Node) && isTooHigh(page))) return
    const isNextNotch = timeStamp - lastWheel.current < 150
    lastWheel.current = timeStamp
    if (isNextNotch || Math.abs(deltaY) <= Math.abs(deltaX)) return
    currentTarget.scrollBy({left: Math.sign(deltaY) * width, behavior: 'smooth'})
  }

  return (
    <div ref={scroller} style={pages} onScroll={tell} onWheel={turn}>
      {Children.map(children, page => (
        <div style={snapping}>{page}</div>
      ))}
    </div>
  )
}

/** On very small phones a page scrolls by itself. */
const isTooHigh = ({scrollHeight, clientHeight}: Element) => scrollHeight > clientHeight + 1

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
