// The database client opens sockets of its own, here and on phones, and tells nobody what happens on them. So each is
// known from the first message that it sends.

let received = 0
/** The half of a character that the last message of a socket ended with. */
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
