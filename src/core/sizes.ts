/** Sizes for the layout, calculated once at start-up from the size of `frame`, the area that shows the program. */
export function sizesIn({width: fullWidth, height}: {width: number; height: number}) {
  const width = Math.min(fullWidth, height)
  const ratio = height / fullWidth
  const isTablet = ratio < 1.6
  return {
    /** `width` is the shorter side, also in landscape. */
    dimensions: {height, width, fullWidth},
    navBarHeight: 0.09 * height + 12,
    widthOfUserTypeButton: (isTablet ? 0.08 : 0.143) * width + 35,
    shape: {isTallPhone: ratio > 2, isTablet, isDesktop: ratio < 1},
  }
}
