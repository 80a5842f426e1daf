type Shape = {isTablet: boolean; isTallPhone: boolean}

/** Long names get smaller letters, and more so those that can't go on in a second line. */
export function tileTextSize(title: string, width: number, {isTablet, isTallPhone}: Shape) {
  const full = 0.039 * width
  const size = title.length > 8 ? Math.max(8, full - (title.includes(' ') ? 0.2 : 0.5) * title.length) : full
  return size * (isTablet ? 0.6 : 1) * (isTallPhone ? 0.85 : 1)
}
