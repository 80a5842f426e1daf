import {frameScale} from './frame.web'

const idPrefix = 'movable '

/** Marks an element that may move, so that `animateNextLayout` can compare its positions before and after. */
export const layoutAnimationProps = (name: string) => ({id: idPrefix + name})

/** The visible marked elements and their positions. */
const positions = () =>
  [...document.querySelectorAll(`[id^="${idPrefix}"]`)]
    .map(element => ({element, box: element.getBoundingClientRect()}))
    .filter(({box}) => box.width > 0)

/** Animates the next layout change: existing elements move to their new position, and new ones grow. */
export function animateNextLayout() {
  if (matchMedia('(prefers-reduced-motion: reduce)').matches) return
  const previousBoxes = new Map(positions().map(({element, box}) => [element.id, box]))
  requestAnimationFrame(() => {
    for (const {element} of positions()) for (const motion of element.getAnimations()) motion.cancel()
    for (const {element, box} of positions()) {
      const previousBox = previousBoxes.get(element.id)
      const [x, y] = previousBox ? [previousBox.x - box.x, previousBox.y - box.y] : [0, 0]
      if (previousBox && !x && !y) continue
      // The page is scaled to fit the window, and that also scales the translation.
      const start = previousBox ? `translate(${x / frameScale()}px, ${y / frameScale()}px)` : 'scale(0)'
      element.animate({transform: [start, 'none']}, {duration: 400, easing: 'cubic-bezier(0.3, 1.4, 0.5, 1)'})
    }
  })
}
