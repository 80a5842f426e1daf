// The database client opens its own WebSockets and doesn't expose them. So `send` is wrapped, to find each socket when
// it sends its first message.

let lastReceivedAt = 0
/** By socket: the first half of a character, if the last message ended in the middle of it. */
const heldHalves = new WeakMap<WebSocket, string>()

/** When the last message was received over any connection (`performance.now()`); 0 before the first one. */
export const lastMessageAt = () => lastReceivedAt

const {send} = WebSocket.prototype

WebSocket.prototype.send = function (this: WebSocket, message: Parameters<typeof send>[0]) {
  if (!heldHalves.has(this)) {
    heldHalves.set(this, '')
    this.addEventListener('message', () => {
      lastReceivedAt = performance.now()
    })
  }
  if (typeof message !== 'string') return send.call(this, message)
  // The client splits long texts at any position. Half an emoji would be corrupted, so it is sent with the next part.
  const text = heldHalves.get(this) + message
  const end = /[\uD800-\uDBFF]$/.test(text) ? text.length - 1 : text.length
  heldHalves.set(this, text.slice(end))
  send.call(this, text.slice(0, end))
}
