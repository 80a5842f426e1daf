import {useEffect, useRef} from 'react'
import {Image} from 'react-native'
import {frameScale} from '#/device/frame'
import type {ZoomPictureProps} from './ZoomPicture'

/** Two fingers enlarge the image as on phones. With a mouse, the browser's own zoom is used. */
export function ZoomPicture(picture: ZoomPictureProps) {
  const box = useRef<HTMLDivElement>(null)
  useEffect(() => (box.current ? letZoom(box.current) : undefined), [])

  return (
    <div ref={box} style={{position: 'relative', display: 'flex', flexDirection: 'column'}}>
      <Image role="img" resizeMode="contain" {...picture} />
    </div>
  )
}

function letZoom(box: HTMLElement) {
  const listeners = new AbortController()
  const on = (name: 'touchstart' | 'touchmove' | 'touchend' | 'touchcancel', listen: (event: TouchEvent) => void) =>
    box.addEventListener(name, listen, {signal: listeners.signal, passive: false})
  let held: ReturnType<typeof gripOf> = null
  let settling: ReturnType<typeof setTimeout> | undefined

  on('touchstart', event => {
    held = gripOf(event)
    if (!held) return
    event.preventDefault()
    clearTimeout(settling)
    moveToLayer('1', box)
    Object.assign(box.style, {transition: '', transform: ''})
    const {left, top} = box.getBoundingClientRect()
    box.style.transformOrigin = `${(held.x - left) / frameScale()}px ${(held.y - top) / frameScale()}px`
  })
  on('touchmove', event => {
    const now = gripOf(event)
    if (!held || !now) return
    event.preventDefault()
    const scale = Math.max(now.spread / held.spread, 1)
    box.style.transform = `translate(${(now.x - held.x) / frameScale()}px, ${(now.y - held.y) / frameScale()}px) scale(${scale})`
  })
  const letGo = () => {
    if (!held) return
    held = null
    Object.assign(box.style, {transition: 'transform 0.3s', transform: ''})
    settling = setTimeout(moveToLayer, 300, '', box)
  }
  on('touchend', letGo)
  on('touchcancel', letGo)
  return () => listeners.abort()
}

/** The centre between two fingers and their distance. Null for any other number of fingers. */
function gripOf({touches: [one, two, third]}: TouchEvent) {
  if (!one || !two || third) return null
  const spread = Math.hypot(one.clientX - two.clientX, one.clientY - two.clientY)
  return {x: (one.clientX + two.clientX) / 2, y: (one.clientY + two.clientY) / 2, spread}
}

/** Every element is its own stacking context, so all ancestors must be raised for the image to cover its neighbours. */
function moveToLayer(zIndex: string, element: HTMLElement) {
  element.style.zIndex = zIndex
  const around = element.parentElement
  if (around && !/auto|scroll/.test(getComputedStyle(around).overflowY)) moveToLayer(zIndex, around)
}
