import {controlSelector} from './controls.web'

/** Half the size of the smallest area that a finger hits reliably. */
const minHalfSize = 22

const isInReach = (distance: number, size: number) => Math.abs(distance) <= Math.max(size / 2, minHalfSize)

/** The distance from a point to a control. Undefined if the control is out of reach, disabled or covered. */
function distanceTo(control: HTMLElement, x: number, y: number) {
  const {left, top, width, height} = control.getBoundingClientRect()
  if (!width || !isInReach(x - left - width / 2, width) || !isInReach(y - top - height / 2, height)) return
  const clamp = (at: number, start: number, size: number) => Math.min(Math.max(at, start + 1), start + size - 1)
  const [nearX, nearY] = [clamp(x, left, width), clamp(y, top, height)]
  const isHittable = control.contains(document.elementFromPoint(nearX, nearY)) && !control.ariaDisabled
  return isHittable ? Math.hypot(x - nearX, y - nearY) : undefined
}

function controlNear(x: number, y: number) {
  let nearest: {control: HTMLElement; distance: number} | undefined
  for (const control of document.querySelectorAll<HTMLElement>('button, [role=link], [role=radio], [role=checkbox]')) {
    const distance = distanceTo(control, x, y)
    if (distance !== undefined && distance < (nearest?.distance ?? Number.POSITIVE_INFINITY)) {
      nearest = {control, distance}
    }
  }
  return nearest?.control
}

/**
 * Enlarges the hit area of small controls to 44 by 44 points. A tap that hits no control goes to the nearest one within
 * this area. Taps that hit a control aren't affected, however close its neighbours are.
 */
export function enlargeHitAreas() {
  let isPlainTap = false
  const notePointer = ({pointerType}: PointerEvent) => {
    // While text is selected, a tap beside it only clears the selection.
    isPlainTap = pointerType === 'touch' && getSelection()?.isCollapsed !== false
  }
  addEventListener('pointerdown', notePointer, {capture: true})
  // A click reaches the window only if no element has handled it, or if it hit a disabled control.
  addEventListener('click', ({target, isTrusted, clientX, clientY}) => {
    const isBesideControls = target instanceof Element && !target.closest(`${controlSelector}, label, video`)
    if (!isPlainTap || !isTrusted || !isBesideControls) return
    // The click needs a position, since `ignoreStrayTaps` recognizes double taps by it.
    const click = new MouseEvent('click', {bubbles: true, cancelable: true, clientX, clientY})
    controlNear(clientX, clientY)?.dispatchEvent(click)
  })
}
