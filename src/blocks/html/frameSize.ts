const toPoints = (length = '', maxWidth: number) => {
  const number = Number.parseFloat(length)
  return number > 0 ? (length.trim().endsWith('%') ? (number / 100) * maxWidth : number) : undefined
}

/**
 * The size of an embedded page as given in its HTML. Without a height, it is 150 points high, as in browsers. If the
 * page is too wide, both its width and its height are scaled down.
 */
export function frameSize({width, height}: {width?: string; height?: string}, maxWidth: number) {
  const requested = {width: toPoints(width, maxWidth) ?? maxWidth, height: toPoints(height, maxWidth) ?? 150}
  const scale = Math.min(maxWidth / requested.width, 1)
  return {width: requested.width * scale, height: requested.height * scale}
}
