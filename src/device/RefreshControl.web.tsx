import {type CSSProperties, type ReactNode, useEffect, useEffectEvent, useRef, useState} from 'react'
import {ActivityIndicator, StyleSheet, type ViewStyle} from 'react-native'

type Props = {
  refreshing: boolean
  onRefresh?: () => void
  /** `style` and `children` are set by the list. */
  style?: ViewStyle
  children?: ReactNode
}

const threshold = 70

/** Pull to refresh, with a finger, mouse wheel or touchpad. */
export function RefreshControl({refreshing, onRefresh, style, children}: Props) {
  const frame = useRef<HTMLDivElement>(null)
  const [visibleDistance, setVisibleDistance] = useState(0)
  const refresh = useEffectEvent(() => {
    if (!refreshing) onRefresh?.()
  })

  useEffect(() => {
    const list = frame.current?.lastElementChild
    if (!(list instanceof HTMLElement)) return
    const controller = new AbortController()
    const {signal} = controller
    /** Whether the list is scrolled to the top, and so are all scrollable elements under the pointer. */
    const isAtTop = ({target}: Event) => {
      let element = target instanceof Element ? target : null
      while (element && element !== list && element.scrollTop <= 0) element = element.parentElement
      return element === list && list.scrollTop <= 0
    }

    let distance = 0
    const pullTo = (newDistance: number) => {
      distance = Math.max(0, newDistance)
      setVisibleDistance(Math.min(distance, threshold * 1.4))
    }
    const release = () => {
      if (distance >= threshold) refresh()
      pullTo(0)
    }

    let start: Touch | undefined
    const handleTouchStart = (event: TouchEvent) => {
      start = event.touches.length === 1 && isAtTop(event) ? event.touches[0] : undefined
    }
    const handleTouchMove = (event: TouchEvent) => {
      const [finger] = event.touches
      if (!start || !finger) return
      const [x, y] = [finger.clientX - start.clientX, finger.clientY - start.clientY]
      // A finger that first moved up or sideways is scrolling. If an element in the list has prevented the event, the
      // finger is dragging that element.
      const isPull = distance > 0 || y > Math.abs(x)
      if (!isPull || event.defaultPrevented || event.touches.length > 1) {
        start = undefined
        return pullTo(0)
      }
      pullTo(y / 2)
      if (event.cancelable) event.preventDefault()
    }
    list.addEventListener('touchstart', handleTouchStart, {signal, passive: true})
    list.addEventListener('touchmove', handleTouchMove, {signal, passive: false})
    list.addEventListener('touchend', release, {signal})
    list.addEventListener('touchcancel', () => pullTo(0), {signal})

    // A wheel gesture that began further down only scrolls to the top, and doesn't refresh.
    let gesture: {beganAtTop: boolean; endTimer?: ReturnType<typeof setTimeout>} | undefined
    const handleWheel = (event: WheelEvent) => {
      gesture ??= {beganAtTop: isAtTop(event)}
      clearTimeout(gesture.endTimer)
      gesture.endTimer = setTimeout(() => {
        gesture = undefined
        release()
      }, 160)
      if (gesture.beganAtTop && !event.ctrlKey) pullTo(distance - event.deltaY / 5)
    }
    list.addEventListener('wheel', handleWheel, {signal, passive: true})
    return () => {
      controller.abort()
      clearTimeout(gesture?.endTimer)
    }
  }, [])

  const height = refreshing ? threshold : visibleDistance
  return (
    <div ref={frame} style={{...frameStyle, ...(StyleSheet.flatten(style) as CSSProperties)}}>
      <div style={{...spinnerStyle, height, transition: visibleDistance ? undefined : 'height 0.2s'}}>
        {height ? <ActivityIndicator color="#888" accessibilityLabel="Refreshing" /> : null}
      </div>
      {children}
    </div>
  )
}

const frameStyle: CSSProperties = {display: 'flex', flexDirection: 'column', minHeight: 0}
const spinnerStyle: CSSProperties = {
  flexShrink: 0,
  display: 'flex',
  alignItems: 'center',
  justifyContent: 'center',
  overflow: 'hidden',
}
