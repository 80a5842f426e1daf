// Observes the database client's WebSockets: reports when the last message arrived, and keeps emojis from being split.
// The client doesn't expose its sockets, so `send` is wrapped to find each of them when it sends its first message.

let lastReceivedAt = 0
/** By socket: the first half of an emoji, if the last text to send ended in the middle of it. */
const heldHalves = new WeakMap<WebSocket, string>()

/** When the last message was received over any connection (`performance.now()`); 0 before the first one. */
export const lastSocketMessageAt = () => lastReceivedAt

const {send} = WebSocket.prototype

WebSocket.prototype.send = function (this: WebSocket, message: Parameters<typeof send>[0]) {
  if (!heldHalves.has(this)) {
    heldHalves.set(this, '')
    this.addEventListener('message', () => {
      lastReceivedAt = performance.now()
    })
  }
  if (typeof message !== 'string') return send.call(this, message)
  // The client splits long texts at any position, and half an emoji would be corrupted. So the first half is sent with
  // the next message.
  const text = heldHalves.get(this) + message
  const end = /[\uD800-\uDBFF]$/.test(text) ? text.length - 1 : text.length
  heldHalves.set(this, text.slice(end))
  send.call(this, text.slice(0, end))
}
