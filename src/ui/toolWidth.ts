const smallest = 40

/** The width of each button in a toolbar: if they don't all fit, the last one in view is cut in half. */
export function toolWidth(room: number, count: number) {
  if (room < 2 * smallest || room >= count * smallest) return smallest
  return room / (Math.floor(room / smallest - 0.5) + 0.5)
}
