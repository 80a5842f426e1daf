import {useEffect, useRef} from 'react'
import {Image} from 'react-native'
import {frameScale} from '#/device/frame'
import type {ZoomPictureProps} from './ZoomPicture'

/** Two fingers enlarge the image as on phones. With a mouse, the browser's own zoom is used. */
export function ZoomPicture(picture: ZoomPictureProps) {
  const box = useRef<HTMLDivElement>(null)
  useEffect(() => (box.current ? enableZoom(box.current) : undefined), [])

  return (
    <div ref={box} style={{position: 'relative', display: 'flex', flexDirection: 'column'}}>
      <Image role="img" resizeMode="contain" {...picture} />
    </div>
  )
}

function enableZoom(box: HTMLElement) {
  const listeners = new AbortController()
  const on = (name: 'touchstart' | 'touchmove' | 'touchend' | 'touchcancel', listen: (event: TouchEvent) => void) =>
    box.addEventListener(name, listen, {signal: listeners.signal, passive: false})
  let startFingers: ReturnType<typeof fingersOf> = null
  let resetTimer: ReturnType<typeof setTimeout> | undefined

  on('touchstart', event => {
    // A third finger ends the zoom.
    release()
    startFingers = fingersOf(event)
    if (!startFingers) return
    event.preventDefault()
    clearTimeout(resetTimer)
    moveToLayer('1', box)
    Object.assign(box.style, {transition: '', transform: ''})
    const {left, top} = box.getBoundingClientRect()
    // In browsers, the whole app is scaled to fit the window. So distances on the page are divided by that scale.
    box.style.transformOrigin = `${(startFingers.x - left) / frameScale()}px ${(startFingers.y - top) / frameScale()}px`
  })
  on('touchmove', event => {
    const currentFingers = fingersOf(event)
    if (!startFingers || !currentFingers) return
    event.preventDefault()
    const scale = Math.max(currentFingers.spread / startFingers.spread, 1)
    box.style.transform = `translate(${(currentFingers.x - startFingers.x) / frameScale()}px, ${(currentFingers.y - startFingers.y) / frameScale()}px) scale(${scale})`
  })
  const release = () => {
    if (!startFingers) return
    startFingers = null
    Object.assign(box.style, {transition: 'transform 0.3s', transform: ''})
    resetTimer = setTimeout(moveToLayer, 300, '', box)
  }
  on('touchend', release)
  on('touchcancel', release)
  return () => listeners.abort()
}

/** The centre between two fingers and their distance. Null for any other number of fingers. */
function fingersOf({touches: [one, two, third]}: TouchEvent) {
  if (!one || !two || third) return null
  const spread = Math.hypot(one.clientX - two.clientX, one.clientY - two.clientY)
  return {x: (one.clientX + two.clientX) / 2, y: (one.clientY + two.clientY) / 2, spread}
}

/**
 * Sets the `zIndex` of an element and its ancestors inside the scroll container. Each view has a `zIndex` of 0, which
 * confines its content to that layer. So the image covers its neighbours only if its ancestors are raised, too.
 */
function moveToLayer(zIndex: string, element: HTMLElement) {
  element.style.zIndex = zIndex
  const parent = element.parentElement
  if (parent && !/auto|scroll/.test(getComputedStyle(parent).overflowY)) moveToLayer(zIndex, parent)
}
