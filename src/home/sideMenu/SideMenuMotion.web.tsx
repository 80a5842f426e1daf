import {useEffectEvent, useLayoutEffect, useRef} from 'react'
import type {SideMenuMotionProps} from './SideMenuMotion'

/**
 * Slides the menu in from the left and out again. The browser runs this animation independently of the page's scripts,
 * so it stays smooth while the menu renders.
 */
export function SideMenuMotion({isOpen, onClosed, width, backdrop, children}: SideMenuMotionProps) {
  const backdropRef = useRef<HTMLDivElement>(null)
  const panelRef = useRef<HTMLDivElement>(null)
  const notifyClosed = useEffectEvent(onClosed)

  useLayoutEffect(() => {
    const timing = {
      duration: 250,
      easing: 'cubic-bezier(0.2, 0.7, 0.3, 1)',
      fill: 'both',
      direction: isOpen ? 'normal' : 'reverse',
    } as const
    const animations = [
      backdropRef.current?.animate({opacity: [0, 1]}, timing),
      panelRef.current?.animate({transform: ['translateX(-100%)', 'none']}, timing),
    ]
    animations[1]?.addEventListener('finish', () => {
      if (!isOpen) notifyClosed()
    })
    return () => {
      for (const animation of animations) animation?.cancel()
    }
  }, [isOpen])

  // Ignores taps while the menu is closing, or a double tap would open two screens.
  const pointerEvents = isOpen ? 'auto' : 'none'
  return (
    <>
      <div ref={backdropRef} style={{position: 'absolute', inset: 0, display: 'flex', pointerEvents}}>
        {backdrop}
      </div>
      <div ref={panelRef} style={{position: 'absolute', inset: '0 auto 0 0', display: 'flex', width, pointerEvents}}>
        {children}
      </div>
    </>
  )
}
