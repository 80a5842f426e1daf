import {toolWidth} from './toolWidth'

test('a toolbar fits as a whole, or shows half a button at its edge', () => {
  for (let room = 200; room < 500; room++) {
    const width = toolWidth(room, 11)
    expect(width).toBeGreaterThanOrEqual(40)
    if (room < 440) expect((room / width) % 1).toBeCloseTo(0.5)
    else expect(11 * width).toBeLessThanOrEqual(room)
  }
})
