const minWidth = 40
/**
 * How much of the button at the edge is visible, if more buttons can be scrolled to. Less than half, since half of "A+"
 * looks like a whole "A".
 */
const visibleShare = 0.45

/** The width of each toolbar button. If they don't all fit, the last visible one is cut off as a hint to scroll. */
export function toolWidth(availableWidth: number, count: number) {
  if (availableWidth < 2 * minWidth || availableWidth >= count * minWidth) return minWidth
  return availableWidth / (Math.floor(availableWidth / minWidth - visibleShare) + visibleShare)
}
