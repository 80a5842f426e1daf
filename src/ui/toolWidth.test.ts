import {toolWidth} from './toolWidth'

test('a toolbar fits as a whole, or cuts off a button at its edge', () => {
  for (let availableWidth = 200; availableWidth < 500; availableWidth++) {
    const width = toolWidth(availableWidth, 11)
    expect(width).toBeGreaterThanOrEqual(40)
    if (availableWidth < 440) expect((availableWidth / width) % 1).toBeCloseTo(0.45)
    else expect(11 * width).toBeLessThanOrEqual(availableWidth)
  }
})
