const minWidth = 40

/** The width of each button in a toolbar: if they don't all fit, the last one in view is cut in half. */
export function toolWidth(availableWidth: number, count: number) {
  if (availableWidth < 2 * minWidth || availableWidth >= count * minWidth) return minWidth
  return availableWidth / (Math.floor(availableWidth / minWidth - 0.5) + 0.5)
}
