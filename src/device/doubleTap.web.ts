import {accessibleName, controlSelector} from './controls.web'

let lastTap = {control: null as Element | null, name: '', time: 0, x: 0, y: 0}

const isTouch = (event: MouseEvent) => event instanceof PointerEvent && event.pointerType === 'touch'
const isNear = ({clientX, clientY}: MouseEvent) => Math.hypot(clientX - lastTap.x, clientY - lastTap.y) < 25

function isSecondTap(event: MouseEvent) {
  if (event.detail > 1) return true
  // Not every browser counts taps in `detail`.
  return event.detail === 1 && isTouch(event) && event.timeStamp - lastTap.time < 300 && isNear(event)
}

const controlAt = ({target}: Event) => (target instanceof Element ? target.closest(controlSelector) : null)

/** Whether this is the second tap of a double tap, but on another control that has replaced the first one. */
function isStray(event: MouseEvent) {
  const control = controlAt(event)
  return (
    lastTap.control !== null &&
    isSecondTap(event) &&
    control !== lastTap.control &&
    accessibleName(control) !== lastTap.name
  )
}

/**
 * Some people double-tap everything. If the first tap opened another screen or dialog, the second one is ignored there.
 * Controls with the same name still react: two taps on Back go back twice.
 */
export function ignoreStrayTaps() {
  const inCapturePhase = {capture: true}
  // Without this, a double click would select a word.
  addEventListener('mousedown', event => isStray(event) && event.preventDefault(), inCapturePhase)
  addEventListener(
    'click',
    event => {
      if (isStray(event)) {
        event.stopImmediatePropagation()
        return event.preventDefault()
      }
      const control = controlAt(event)
      lastTap = {control, name: accessibleName(control), time: event.timeStamp, x: event.clientX, y: event.clientY}
    },
    inCapturePhase,
  )
}
