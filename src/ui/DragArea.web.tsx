import {type CSSProperties, useEffect, useEffectEvent, useRef} from 'react'
import type {DragAreaProps, Step} from './DragArea'

/**
 * Lets the user drag its children. With a mouse, a drag starts at once. On a touchscreen, it starts after a long press,
 * since moving the finger at once scrolls.
 */
export function DragArea(props: DragAreaProps) {
  const area = useRef<HTMLDivElement>(null)
  const onTake = useEffectEvent(props.onTake)
  const onMove = useEffectEvent(props.onMove)
  const onDrop = useEffectEvent(props.onDrop)
  const onStep = useEffectEvent((index: number, step: Step) => props.onStep?.(index, step))
  const announcement = useRef<HTMLSpanElement>(null)
  const isDisabled = useEffectEvent(() => Boolean(props.disabled))

  useEffect(() => {
    const element = area.current
    if (!element) return
    const listeners = new AbortController()
    const on = <Name extends keyof HTMLElementEventMap>(
      name: Name,
      listener: (event: HTMLElementEventMap[Name]) => void,
    ) => element.addEventListener(name, listener, {signal: listeners.signal, passive: false})

    let pressEvent: PointerEvent | null = null
    let isDragging = false
    let longPressTimer: ReturnType<typeof setTimeout> | undefined

    /**
     * The scale at which the area is displayed. The whole page may be scaled to fit into the window, and a preview in
     * it is scaled again.
     */
    const scale = () => element.getBoundingClientRect().width / element.offsetWidth || 1

    const startDrag = (event: PointerEvent) => {
      isDragging = true
      // Redirects pointer events from other elements, so that releasing isn't a click on them.
      element.setPointerCapture(event.pointerId)
      const {left, top} = element.getBoundingClientRect()
      onTake((event.clientX - left) / scale(), (event.clientY - top) / scale())
    }
    const endDrag = () => {
      clearTimeout(longPressTimer)
      if (isDragging) onDrop()
      isDragging = false
      pressEvent = null
    }

    on('pointerdown', event => {
      if (pressEvent || event.button !== 0 || isDisabled() || isInTextField(event)) return
      pressEvent = event
      if (event.pointerType === 'touch') longPressTimer = setTimeout(startDrag, 200, event)
    })
    on('pointermove', event => {
      if (event.pointerId !== pressEvent?.pointerId) return
      const [x, y] = [event.clientX - pressEvent.clientX, event.clientY - pressEvent.clientY]
      if (!isDragging && Math.hypot(x, y) > 5) {
        if (event.pointerType === 'touch') return endDrag()
        startDrag(pressEvent)
      }
      if (isDragging) onMove(x / scale(), y / scale())
    })
    on('pointerup', endDrag)
    on('pointercancel', endDrag)
    on('touchmove', event => {
      if (isDragging) event.preventDefault()
    })
    const prevent = (event: Event) => isInTextField(event) || event.preventDefault()
    on('contextmenu', prevent)
    on('dragstart', prevent)
    on('keydown', event => {
      const step = event.altKey && steps[event.key]
      const {target} = event
      if (!step || isDisabled() || isInTextField(event) || !(target instanceof Element)) return
      const index = [...(element.firstElementChild?.children ?? [])].findIndex(item => item.contains(target))
      const newPosition = onStep(index, step)
      if (!newPosition) return
      event.preventDefault()
      if (announcement.current) announcement.current.textContent = newPosition
      // Waits until the item has moved to its new position.
      setTimeout(() => target.scrollIntoView({block: 'nearest', behavior: 'smooth'}), 300)
    })

    return () => {
      clearTimeout(longPressTimer)
      listeners.abort()
    }
  }, [])

  const canMoveByKeys = (props.onStep && !props.disabled) || undefined
  return (
    // biome-ignore lint/a11y/useSemanticElements: this isn't part of a form.
    <div ref={area} role="group" aria-label={canMoveByKeys && keyboardHelp} style={unselectable}>
      {props.children}
      {canMoveByKeys ? (
        <span aria-hidden className="by-keys">
          {keyboardHelp}
        </span>
      ) : null}
      <span ref={announcement} role="status" style={visuallyHidden} />
    </div>
  )
}

/** Visible only while an item has the keyboard focus: see `.by-keys` in `public/index.html`. */
const keyboardHelp = 'Hold Alt and press an arrow key to move an item'

const steps: Record<string, Step | undefined> = {
  ArrowUp: {x: 0, y: -1},
  ArrowDown: {x: 0, y: 1},
  ArrowLeft: {x: -1, y: 0},
  ArrowRight: {x: 1, y: 0},
}

/** In text fields, pressing sets the cursor or selects text. */
const isInTextField = ({target}: Event) => target instanceof Element && target.closest('input, textarea') !== null

const visuallyHidden: CSSProperties = {
  position: 'absolute',
  width: 1,
  height: 1,
  overflow: 'hidden',
  clipPath: 'inset(50%)',
}
const unselectable: CSSProperties = {userSelect: 'none', WebkitUserSelect: 'none', WebkitTouchCallout: 'none'}
