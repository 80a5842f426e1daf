type Screen = {width: number; isTall: boolean}

/** Long titles are set smaller before they are cut. */
export function titleSize(length: number, {width, isTall}: Screen) {
  const base = width < 340 ? 0.05 * width : 26
  const share = Math.max(1 + (13 - length) * 0.03, 0.5) * (isTall ? 0.75 : 1)
  return base * Math.min(share, 1)
}
