type Screen = {
  width: number
  height: number
  /** Whether the screen is more than twice as high as it is wide. */
  isTall: boolean
}

/** Long titles get a smaller font before they are truncated. */
export function titleSize(length: number, {width, isTall}: Omit<Screen, 'height'>) {
  const base = width < 340 ? 0.05 * width : 26
  const factor = Math.max(1 + (13 - length) * 0.03, 0.5) * (isTall ? 0.75 : 1)
  return base * Math.min(factor, 1)
}

const minReadableSize = 13

/**
 * Font size and number of lines of a title. If it has several words, and would be too small to read on one line, it
 * gets two. `widthShare` is the fraction of the bar's width that the title takes.
 */
export function titleLayout(title: string, widthShare: number, screen: Screen) {
  const fontSize = titleSize(title.length, screen)
  // The width of a bold capital letter is about 0.7 times the font size. `BarTitle` has margins of 5 points, and
  // truncates titles to 36 letters and three dots.
  const fittingSize = (widthShare * screen.width - 10) / (0.7 * Math.min(title.length, 39))
  if (Math.min(fontSize, fittingSize) >= minReadableSize || !title.trim().includes(' ')) {
    // A little larger than estimated, since `FitText` shrinks titles that are too wide.
    return {fontSize: Math.min(fontSize, Math.max(1.2 * fittingSize, minReadableSize)), numberOfLines: 1}
  }
  // Two lines have room for letters of twice the size only if both are full. Since lines break between words, they
  // rarely are: hence the factor 1.8.
  return {fontSize: Math.max(minReadableSize, Math.min(1.8 * fittingSize, 16, 0.022 * screen.height)), numberOfLines: 2}
}
