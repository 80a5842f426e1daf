import {type CSSProperties, type ReactNode, useEffect, useEffectEvent, useRef, useState} from 'react'
import {ActivityIndicator, StyleSheet, type ViewStyle} from 'react-native'

type Props = {
  refreshing: boolean
  onRefresh?: () => void
  /** Both come from the list that this belongs to. */
  style?: ViewStyle
  children?: ReactNode
}

const enough = 70

/** Pulling a list down at its top refreshes it, with a finger as on phones, or with wheel and touchpad. */
export function RefreshControl({refreshing, onRefresh, style, children}: Props) {
  const frame = useRef<HTMLDivElement>(null)
  const [pulled, setPulled] = useState(0)
  const refresh = useEffectEvent(() => {
    if (!refreshing) onRefresh?.()
  })

  useEffect(() => {
    const list = frame.current?.lastElementChild
    if (!(list instanceof HTMLElement)) return
    const listening = new AbortController()
    const {signal} = listening
    const isAtTop = () => list.scrollTop <= 0

    let startedAt: number | null = null
    let distance = 0
    const pull = (by: number) => {
      distance = Math.max(0, by)
      setPulled(Math.min(distance, enough * 1.4))
    }
    const release = () => {
      if (distance >= enough) refresh()
      startedAt = null
      pull(0)
    }
    const start = ({touches}: TouchEvent) => {
      startedAt = isAtTop() ? (touches[0]?.clientY ?? null) : null
    }
    const move = (event: TouchEvent) => {
      const y = event.touches[0]?.clientY
      if (startedAt === null || y === undefined) return
      // A finger that first went up scrolls, and stays with that.
      if (!isAtTop()) startedAt = null
      else pull((y - startedAt) / 2)
      if (distance > 0 && event.cancelable) event.preventDefault()
    }
    list.addEventListener('touchstart', start, {signal, passive: true})
    list.addEventListener('touchmove', move, {signal, passive: false})
    list.addEventListener('touchend', release, {signal})
    list.addEventListener('touchcancel', () => pull(0), {signal})

    // A turn that began further down only scrolls to the top.
    let turn: {beganAtTop: boolean; ending?: ReturnType<typeof setTimeout>} | undefined
    const wheel = ({deltaY}: WheelEvent) => {
      turn ??= {beganAtTop: isAtTop()}
      clearTimeout(turn.ending)
      turn.ending = setTimeout(() => {
        turn = undefined
        release()
      }, 160)
      if (turn.beganAtTop) pull(distance - deltaY / 4)
    }
    list.addEventListener('wheel', wheel, {signal, passive: true})
    return () => {
      listening.abort()
      clearTimeout(turn?.ending)
    }
  }, [])

  const height = refreshing ? enough : pulled
  return (
    <div ref={frame} style={{...frameStyle, ...(StyleSheet.flatten(style) as CSSProperties)}}>
      <div style={{...spinnerStyle, height, transition: pulled ? undefined : 'height 0.2s'}}>
        {height ? <ActivityIndicator animating accessibilityLabel="Refreshing" /> : null}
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
