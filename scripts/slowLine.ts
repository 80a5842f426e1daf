import {once} from 'node:events'
import {type AddressInfo, connect, createServer, type Socket} from 'node:net'

/** Proxy for a server that adds `delay` milliseconds to every round trip, including the one that opens a connection. */
export async function slowLine(origin: string) {
  const line = {delay: 0}
  const listener = createServer(client => {
    const server = connect(Number(new URL(origin).port), '127.0.0.1')
    const handshake = line.delay
    const start = Date.now()
    const forward = (from: Socket, to: Socket, after: number) => {
      const afterDelay = (send: () => void) =>
        setTimeout(send, Math.max(0, start + after - Date.now()) + line.delay / 2)
      from.on('data', part => afterDelay(() => to.write(part)))
      from.on('close', () => afterDelay(() => to.destroy()))
      from.on('error', () => {})
    }
    forward(client, server, handshake)
    forward(server, client, 0)
  })
  listener.listen(0, '127.0.0.1')
  await once(listener, 'listening')
  return Object.assign(line, {
    origin: `http://127.0.0.1:${(listener.address() as AddressInfo).port}`,
    close: () => listener.close(),
  })
}
