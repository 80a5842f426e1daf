import {once} from 'node:events'
import {type AddressInfo, connect, createServer, type Socket} from 'node:net'

/** Proxy for a server that adds `delay` milliseconds to every round trip, including the one that opens a connection. */
export async function latencyProxy(origin: string) {
  const proxy = {delay: 0}
  const listener = createServer(client => {
    const server = connect(Number(new URL(origin).port), '127.0.0.1')
    const handshake = proxy.delay
    const start = Date.now()
    const forward = (from: Socket, to: Socket, after: number) => {
      const afterDelay = (send: () => void) =>
        setTimeout(send, Math.max(0, start + after - Date.now()) + proxy.delay / 2)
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
