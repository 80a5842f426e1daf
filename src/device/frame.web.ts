import {isTextField} from './keyboard.web'

const {body, documentElement: page} = document

/**
 * What the program takes its measures from, read once. The page's body is the phone: public/index.html says how wide.
 * On very high windows there is more room below, and on very low ones all is drawn smaller.
 */
export const frame = {width: body.clientWidth, height: Math.min(Math.max(page.clientHeight, 568), 1350)}
const widest = 680

/** How wide a screen for large windows may be: see `useWholeWindow`. */
export const windowWidth = Math.max(frame.width, page.clientWidth)

let scale = 1
let lastWidth = 0
let isWhole = false

/** How large the frame is drawn. What a finger does is told in the glass's own pixels, and must be divided by this. */
export const frameScale = () => scale

/** Keeps the first measures, and draws the whole larger or smaller. */
function adjust() {
  const {clientWidth, clientHeight} = page
  // Some browsers take a phone's keyboard off the page.
  const isKeyboard = clientWidth === lastWidth && isTextField(document.activeElement)
  if (!isKeyboard) {
    scale = Math.min(clientWidth / frame.width, clientHeight / frame.height, widest / frame.width)
    lastWidth = clientWidth
  }
  const width = isWhole ? clientWidth / scale : frame.width
  Object.assign(body.style, {
    inset: `0 auto auto ${Math.round((clientWidth - width * scale) / 2)}px`,
    width: `${width}px`,
    height: `${clientHeight / scale}px`,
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
