import {toolWidth} from './toolWidth'

test('a toolbar shows all buttons, or cuts one off at its edge, so that users see that it scrolls', () => {
  for (let availableWidth = 200; availableWidth < 500; availableWidth++) {
    const width = toolWidth(availableWidth, 11)
    expect(width).toBeGreaterThanOrEqual(40)
    if (availableWidth < 440) expect((availableWidth / width) % 1).toBeCloseTo(0.45)
    else expect(11 * width).toBeLessThanOrEqual(availableWidth)
  }
})
