import {once} from 'node:events'
import {createServer, type Server} from 'node:http'
import type {AddressInfo} from 'node:net'
import {WebSocketServer} from 'ws'
import type {Seed} from './api/contract.ts'
import {openBackend} from './backend.ts'
import {openFolder} from './folder.ts'
import {checkHostAndOrigin, errorReply, maxRequestSize, preflight, requestFrom, sendReply, withCORS} from './http.ts'
import type {Json} from './records.ts'
import {StartError} from './startError.ts'

export type Options = {
  /** 0 or undefined selects a free port. */
  port?: number
  /** The folder with all data. */
  data: string
  /** Demo data for an empty folder. */
  seed?: Seed
  /** Deletes the stored data and starts again from the seed. */
  fresh?: boolean
  /** The folder with the built web app. */
  web?: string
  /** Replaces the access rules of database.rules.json. */
  rules?: Json
}

/** Starts the whole backend on one port, which is reachable only from this machine. */
export async function startServer({port = 0, data, fresh, ...backendOptions}: Options) {
  const folder = openFolder(data, {fresh})
  const {promise: backendReady, resolve: resolveBackend} =
    Promise.withResolvers<Awaited<ReturnType<typeof openBackend>>>()

  // Never close idle connections (0 means no timeout): a client could send its next request on one that is being
  // closed.
  const server = createServer({keepAliveTimeout: 0}, async (incoming, response) => {
    try {
      const request = requestFrom(incoming)
      checkHostAndOrigin(request)
      // Another server that was started with the same folder asks whether it is in use. The reply doesn't wait for
      // `backendReady`, since this server may still be starting.
      if (request.path === '/local/folder') return sendReply(response, {body: folder.path})
      if (request.method === 'OPTIONS') return sendReply(response, preflight(request))
      sendReply(response, withCORS(request, await (await backendReady).respond(request)))
    } catch (error) {
      sendReply(response, errorReply(error))
    }
  })

  // Database clients connect by WebSocket. Their messages may be as large as the requests of signed-in users.
  const sockets = new WebSocketServer({noServer: true, maxPayload: maxRequestSize.signedIn})
  server.on('upgrade', async (incoming, socket, head) => {
    // A broken connection closes by itself.
    socket.on('error', () => {})
    const backend = await backendReady
    try {
      checkHostAndOrigin(requestFrom(incoming))
      sockets.handleUpgrade(incoming, socket, head, client => backend.serveSocket(client, incoming.headers.host ?? ''))
    } catch {
      socket.destroy()
    }
  })

  const origin = await listen(server, port)
  let backend: Awaited<typeof backendReady>
  try {
    await folder.claim(origin)
    backend = await openBackend(folder.path, origin, backendOptions)
  } catch (error) {
    server.close()
    server.closeAllConnections()
    throw error
  }
  resolveBackend(backend)

  return {
    origin,
    /** Disconnects all clients, then closes the data. */
    async close() {
      const closings = [...sockets.clients].map(client => once(client, 'close'))
      for (const client of sockets.clients) client.terminate()
      await Promise.all(closings)
      server.close()
      server.closeAllConnections()
      backend.close()
      folder.release()
    },
  }
}

async function listen(server: Server, port: number): Promise<string> {
  try {
    server.listen(port, '127.0.0.1')
    await once(server, 'listening')
  } catch (error) {
    const code = (error as NodeJS.ErrnoException).code
    if (code === 'EADDRINUSE') throw new StartError(`Port ${port} is in use by another program.`)
    throw new StartError(`Port ${port} can't be opened (${code}).`)
  }
  return `http://127.0.0.1:${(server.address() as AddressInfo).port}`
}
