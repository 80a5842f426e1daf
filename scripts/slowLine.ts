import {once} from 'node:events'
import {type AddressInfo, connect, createServer, type Socket} from 'node:net'

/** Another address of a server, whose way there and back takes so many milliseconds longer, opening a connection too. */
export async function slowLine(origin: string) {
  const line = {delay: 0}
  const far = createServer(near => {
    const server = connect(Number(new URL(origin).port), '127.0.0.1')
    const handshake = line.delay
    const start = Date.now()
    const carry = (from: Socket, to: Socket, after: number) => {
      const later = (act: () => void) => setTimeout(act, Math.max(0, start + after - Date.now()) + line.delay / 2)
      from.on('data', part => later(() => to.write(part)))
      from.on('close', () => later(() => to.destroy()))
      from.on('error', () => {})
    }
    carry(near, server, handshake)
    carry(server, near, 0)
  })
  far.listen(0, '127.0.0.1')
  await once(far, 'listening')
  return Object.assign(line, {
    origin: `http://127.0.0.1:${(far.address() as AddressInfo).port}`,
    close: () => far.close(),
  })
}
