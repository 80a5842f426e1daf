import {isTextField} from './keyboard.web'

const {body, documentElement: page} = document

/**
 * What the program takes its measures from, read once. The page's body is the phone: public/index.html says how wide.
 * On very high windows there is more room below, and on very low ones all is drawn smaller.
 */
export const frame = {width: body.clientWidth, height: Math.min(Math.max(page.clientHeight, 568), 1350)}
const widest = 680

let scale = 1
let lastWidth = 0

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
  Object.assign(body.style, {
    inset: `0 auto auto ${Math.round((clientWidth - frame.width * scale) / 2)}px`,
    width: `${frame.width}px`,
    height: `${clientHeight / scale}px`,
    transform: `scale(${scale})`,
  })
}
adjust()
addEventListener('resize', adjust)
