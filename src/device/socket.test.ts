const mockSent: string[] = []
const sockets = global as unknown as {WebSocket: unknown}
sockets.WebSocket = class extends EventTarget {
  send(text: string) {
    mockSent.push(text)
  }
}

test('an emoji that is split between two messages is sent as a whole, and the time of the last reply is known', () => {
  // Loaded only now, since the module wraps the `send` of the class above.
  const {lastSocketMessageAt} = require('./socket') as typeof import('./socket')
  const [one, other] = [new WebSocket('ws://one'), new WebSocket('ws://other')]
  one.send('Party \ud83c')
  other.send('{}')
  one.send('\udf89 at three')
  expect(mockSent).toEqual(['Party ', '{}', '🎉 at three'])

  for (const [time, socket] of [one, other].entries()) {
    jest.spyOn(performance, 'now').mockReturnValue(700 + time)
    socket.dispatchEvent(new Event('message') as never)
    expect(lastSocketMessageAt()).toBe(700 + time)
  }
})
