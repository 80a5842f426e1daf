// The database client opens its own sockets and doesn't tell what happens on them, so `send` is wrapped to find each
// one at its first message.

let received = 0
/** The first half of a character that the last message of a socket was cut in. */
const halves = new WeakMap<WebSocket, string>()

/** How many messages have come so far, over whichever line. */
export const messagesReceived = () => received

const {send} = WebSocket.prototype

WebSocket.prototype.send = function (this: WebSocket, message: Parameters<typeof send>[0]) {
  if (!halves.has(this)) {
    halves.set(this, '')
    this.addEventListener('message', () => {
      received++
    })
  }
  if (typeof message !== 'string') return send.call(this, message)
  // The client cuts long texts anywhere, and half an emoji would arrive as something else: it goes with the next part.
  const text = halves.get(this) + message
  const end = /[\uD800-\uDBFF]$/.test(text) ? text.length - 1 : text.length
  halves.set(this, text.slice(end))
  send.call(this, text.slice(0, end))
}
