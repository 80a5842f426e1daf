const mockSent: string[] = []
const sockets = global as unknown as {WebSocket: unknown}
sockets.WebSocket = class extends EventTarget {
  send(text: string) {
    mockSent.push(text)
  }
}

test('an emoji that is split between two messages is sent as a whole, and received messages are counted', () => {
  const {messagesReceived} = require('./socket') as typeof import('./socket')
  const [one, other] = [new WebSocket('ws://one'), new WebSocket('ws://other')]
  one.send('Party \ud83c')
  other.send('{}')
  one.send('\udf89 at three')
  expect(mockSent).toEqual(['Party ', '{}', '🎉 at three'])

  for (const socket of [one, one, other]) socket.dispatchEvent(new Event('message') as never)
  expect(messagesReceived()).toBe(3)
})
