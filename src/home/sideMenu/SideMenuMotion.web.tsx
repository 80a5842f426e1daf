import {useEffectEvent, useLayoutEffect, useRef} from 'react'
import type {SideMenuMotionProps} from './SideMenuMotion'

/**
 * Slides the menu in from the left and out again. The browser runs this animation independently of the page's scripts,
 * so it stays smooth while the menu renders.
 */
export function SideMenuMotion({opens, onGone, width, outside, children}: SideMenuMotionProps) {
  const veil = useRef<HTMLDivElement>(null)
  const panel = useRef<HTMLDivElement>(null)
  const end = useEffectEvent(onGone)

  useLayoutEffect(() => {
    const timing = {
      duration: 250,
      easing: 'cubic-bezier(0.2, 0.7, 0.3, 1)',
      fill: 'both',
      direction: opens ? 'normal' : 'reverse',
    } as const
    const motions = [
      veil.current?.animate({opacity: [0, 1]}, timing),
      panel.current?.animate({transform: ['translateX(-100%)', 'none']}, timing),
    ]
    motions[1]?.addEventListener('finish', () => {
      if (!opens) end()
    })
    return () => {
      for (const motion of motions) motion?.cancel()
    }
  }, [opens])

  // Ignores taps while the menu is closing, or a double tap would open two screens.
  const pointerEvents = opens ? 'auto' : 'none'
  return (
    <>
      <div ref={veil} style={{position: 'absolute', inset: 0, display: 'flex', pointerEvents}}>
        {outside}
      </div>
      <div ref={panel} style={{position: 'absolute', inset: '0 auto 0 0', display: 'flex', width, pointerEvents}}>
        {children}
      </div>
    </>
  )
}
