import {once} from 'node:events'
import {type AddressInfo, connect, createServer, type Socket} from 'node:net'

/**
 * A proxy for a server, which simulates a slow connection. It adds `delay` milliseconds to every round trip, including
 * the one that opens a connection.
 */
export async function latencyProxy(origin: string) {
  const proxy = {delay: 0}
  const listener = createServer(client => {
    const server = connect(Number(new URL(origin).port), '127.0.0.1')
    // Opening a connection takes one round trip. The client can send its first data only after that.
    const handshake = proxy.delay
    const start = Date.now()
    const forward = (from: Socket, to: Socket, extraDelay: number) => {
      const afterDelay = (send: () => void) =>
        setTimeout(send, Math.max(0, start + extraDelay - Date.now()) + proxy.delay / 2)
      from.on('data', part => afterDelay(() => to.write(part)))
      from.on('close', () => afterDelay(() => to.destroy()))
      from.on('error', () => {})
    }
    forward(client, server, handshake)
    forward(server, client, 0)
  })
  listener.listen(0, '127.0.0.1')
  await once(listener, 'listening')
  return Object.assign(proxy, {
    origin: `http://127.0.0.1:${(listener.address() as AddressInfo).port}`,
    close: () => listener.close(),
  })
}
