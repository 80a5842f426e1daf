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

/**
 * Keeps the first size of the frame, and scales it up where there is room. In a smaller window, as after zooming in or
 * turning a phone, the page scrolls: scaled down, texts couldn't be read.
 */
function adjust() {
  const {clientWidth, clientHeight} = page
  // Some browsers take a phone's keyboard off the page.
  const isKeyboard = clientWidth === lastWidth && isTextField(document.activeElement)
  if (!isKeyboard) {
    scale = Math.max(1, Math.min(clientWidth / frame.width, clientHeight / frame.height, widest / frame.width))
    lastWidth = clientWidth
  }
  const isLow = !isKeyboard && clientHeight < frame.height
  page.style.overflow = isLow || clientWidth < frame.width ? 'auto' : ''
  // Measured again, since a scroll bar may have appeared.
  const shownWidth = page.clientWidth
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
