import {isTextField} from './keyboard.web'

const {body, documentElement: page} = document

/**
 * What the program takes its measures from, read once. The page's body is the phone: public/index.html says how wide.
 * On very high windows there is more room below, and those lower than the smallest phone scroll.
 */
export const frame = {width: body.clientWidth, height: Math.min(Math.max(page.clientHeight, 568), 1350)}
const widest = 680

/** How wide a screen for large windows may be: see `useWholeWindow`. */
export const windowWidth = Math.max(frame.width, page.clientWidth)

let scale = 1
let lastWidth = 0
let isWhole = false

/** The scale at which the frame is drawn. Distances of touches are in the page's own pixels: divide them by it. */
export const frameScale = () => scale

const firstPixelRatio = devicePixelRatio

/**
 * The frame grows where there is room. It only shrinks to the width of the window as far as somebody has zoomed in, or
 * to leave room for a scroll bar: smaller texts couldn't be read.
 */
function fittingScale() {
  const room = page.clientWidth / frame.width
  const least = Math.min(0.95, firstPixelRatio / devicePixelRatio)
  const most = Math.min(room, page.clientHeight / frame.height, widest / frame.width)
  return Math.max(most, Math.min(1, Math.max(room, least)))
}

/** Keeps the first size of the frame, and scales it. In a smaller window, as after turning a phone, the page scrolls. */
function adjust() {
  const {clientWidth, clientHeight} = page
  // Some browsers take a phone's keyboard off the page.
  const isKeyboard = clientWidth === lastWidth && isTextField(document.activeElement)
  if (!isKeyboard) {
    scale = fittingScale()
    lastWidth = clientWidth
  }
  const isLow = !isKeyboard && clientHeight < frame.height * Math.min(1, scale)
  page.style.overflow = isLow ? 'auto scroll' : clientWidth < frame.width ? 'auto' : ''
  // Measured again, since a scroll bar may have appeared.
  const shownWidth = page.clientWidth
  if (shownWidth !== clientWidth && !isKeyboard) scale = fittingScale()
  const width = isWhole ? Math.max(shownWidth / scale, frame.width) : frame.width
  Object.assign(body.style, {
    inset: `0 auto auto ${Math.max(0, Math.round((shownWidth - width * scale) / 2))}px`,
    width: `${width}px`,
    height: `${isLow ? frame.height : clientHeight / scale}px`,
    transform: `scale(${scale})`,
  })
}
adjust()
addEventListener('resize', adjust)

/** The frame is as wide as the window, or as a phone again. */
export function fillWindow(isFilled: boolean) {
  isWhole = isFilled
  adjust()
}
