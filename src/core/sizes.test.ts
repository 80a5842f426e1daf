import {sizesIn} from './sizes'

test.each([
  [
    {width: 400, height: 801},
    {isTallPhone: true, isTablet: false, isDesktop: false},
  ],
  [
    {width: 400, height: 800},
    {isTallPhone: false, isTablet: false, isDesktop: false},
  ],
  [
    {width: 500, height: 800},
    {isTallPhone: false, isTablet: false, isDesktop: false},
  ],
  [
    {width: 800, height: 800},
    {isTallPhone: false, isTablet: true, isDesktop: false},
  ],
  [
    {width: 1000, height: 800},
    {isTallPhone: false, isTablet: true, isDesktop: true},
  ],
])('a window of %j has the shape %j', (window, shape) => {
  const sizes = sizesIn(window)
  expect(sizes.shape).toEqual(shape)
  expect(sizes.dimensions.width).toBe(Math.min(window.width, window.height))
  expect(sizes.navBarHeight).toBeCloseTo(0.09 * window.height + 12)
  expect(sizes.widthOfUserTypeButton).toBeCloseTo((shape.isTablet ? 64 : 0.143 * window.width) + 35)
})
