const points = (length = '', whole: number) => {
  const number = Number.parseFloat(length)
  return number > 0 ? (length.trim().endsWith('%') ? (number / 100) * whole : number) : undefined
}

/** The size that an embedded page asks for, scaled down if it is too wide. */
export function frameSize({width, height}: {width?: string; height?: string}, maxWidth: number) {
  const asked = {width: points(width, maxWidth) ?? maxWidth, height: points(height, maxWidth) ?? 150}
  const scale = Math.min(maxWidth / asked.width, 1)
  return {width: asked.width * scale, height: asked.height * scale}
}
