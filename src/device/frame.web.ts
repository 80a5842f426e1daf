import {isTextField} from './keyboard.web'

const {body, documentElement: page} = document

/**
 * The size on which the layout is based. Read once, at start-up. The page's body represents the phone:
 * - Its width is set in public/index.html. In narrow windows, it is the window's width. In wide windows, it depends on
 *   the window's height.
 * - Its height is the window's height, but at least 568 points (the smallest phone) and at most 1227 (where the width
 *   reaches its maximum). Lower windows scroll, higher ones have extra space at the bottom.
 */
export const frame = {width: body.clientWidth, height: Math.min(Math.max(page.clientHeight, 568), 1227)}
const maxWidth = 680

/** Width that a screen can get if it fills the window, see `useWholeWindow`. */
export const windowWidth = Math.max(frame.width, page.clientWidth)

let scale = 1
let lastWidth = 0
let fillsWindow = false

/** Scale at which the frame is rendered. Touch distances are in the page's pixels: divide them by this scale. */
export const frameScale = () => scale

const firstPixelRatio = devicePixelRatio

/**
 * The scale at which the frame fits into the window:
 * - If the window is wider and higher than the frame, it is above 1, until the frame has its maximum width.
 * - If the window is only lower, it is 1, and the page scrolls.
 * - If the window is narrower, it is below 1, but not below `minScale`, since texts would become too small to read.
 */
function fittingScale() {
  const widthScale = page.clientWidth / frame.width
  // The frame may shrink by 5 % to make space for a scroll bar. If the user has zoomed in since the page was loaded, it
  // may shrink until texts are as large as before.
  const minScale = Math.min(0.95, firstPixelRatio / devicePixelRatio)
  const fullScale = Math.min(widthScale, page.clientHeight / frame.height, maxWidth / frame.width)
  return Math.max(fullScale, Math.min(1, Math.max(widthScale, minScale)))
}

/** Scales the frame to the window. If the window is too small, for example after rotating a phone, the page scrolls. */
function adjust() {
  const {clientWidth, clientHeight} = page
  // In some browsers, a phone's keyboard reduces the height of the page.
  const isKeyboardOpen = clientWidth === lastWidth && isTextField(document.activeElement)
  if (!isKeyboardOpen) {
    scale = fittingScale()
    lastWidth = clientWidth
  }
  const isWindowLow = !isKeyboardOpen && clientHeight < frame.height * Math.min(1, scale)
  page.style.overflow = isWindowLow ? 'auto scroll' : clientWidth < frame.width ? 'auto' : ''
  // Measure again, since a scroll bar may have appeared.
  const visibleWidth = page.clientWidth
  if (visibleWidth !== clientWidth && !isKeyboardOpen) scale = fittingScale()
  const width = fillsWindow ? Math.max(visibleWidth / scale, frame.width) : frame.width
  Object.assign(body.style, {
    inset: `0 auto auto ${Math.max(0, Math.round((visibleWidth - width * scale) / 2))}px`,
    width: `${width}px`,
    height: `${isWindowLow ? frame.height : clientHeight / scale}px`,
    transform: `scale(${scale})`,
  })
}
adjust()
addEventListener('resize', adjust)

/** Makes the frame as wide as the window, or as wide as a phone again. */
export function fillWindow(isFilled: boolean) {
  fillsWindow = isFilled
  adjust()
}
