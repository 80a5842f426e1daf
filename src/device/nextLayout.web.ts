import {frameScale} from './frame.web'

const mark = 'movable '

/** Marks an element that may move, to find it again after the change. */
export const movable = (name: string) => ({id: mark + name})

/** The marked elements in view and their places. */
const places = () =>
  [...document.querySelectorAll(`[id^="${mark}"]`)]
    .map(element => ({element, box: element.getBoundingClientRect()}))
    .filter(({box}) => box.width > 0)

/** Animates the next change of the layout: elements that move go to their new place on a spring, and new ones grow. */
export function animateNextLayout() {
  if (matchMedia('(prefers-reduced-motion: reduce)').matches) return
  const before = new Map(places().map(({element, box}) => [element.id, box]))
  requestAnimationFrame(() => {
    for (const {element} of places()) for (const motion of element.getAnimations()) motion.cancel()
    for (const {element, box} of places()) {
      const old = before.get(element.id)
      const [x, y] = old ? [old.x - box.x, old.y - box.y] : [0, 0]
      if (old && !x && !y) continue
      const start = old ? `translate(${x / frameScale()}px, ${y / frameScale()}px)` : 'scale(0)'
      element.animate({transform: [start, 'none']}, {duration: 400, easing: 'cubic-bezier(0.3, 1.4, 0.5, 1)'})
    }
  })
}
