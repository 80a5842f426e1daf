import type {IncomingMessage, ServerResponse} from 'node:http'
import {pipeline, type Readable} from 'node:stream'

export type Request = {
  method: string
  path: string
  query: URLSearchParams
  headers: IncomingMessage['headers']
  /** The caller's IP address. */
  ip: string
  /** The origin at which this server was reached, such as "http://127.0.0.1:8090". */
  origin: string
  body(limit?: number): Promise<Buffer>
}

export type Reply = {
  status?: number
  headers?: Record<string, string | number>
  /** For a stream, the headers contain the length. */
  body?: string | Buffer | Readable
  /** For tests: closes the connection before the whole response has arrived. */
  isLost?: boolean
}

/** A request that can't be carried out. The response contains this message. */
export class HTTPError extends Error {
  readonly status: number

  constructor(status: number, message: string) {
    super(message)
    this.status = status
  }
}

const kilobyte = 1024
/**
 * Maximum size of a request for visitors and for signed-in users, in bytes. It is limited because all other requests
 * wait while one is parsed. Uploaded files may be larger.
 */
export const maxRequestSize = {visitor: 256 * kilobyte, signedIn: 2048 * kilobyte}

export function requestFrom(request: IncomingMessage): Request {
  const origin = `http://${request.headers.host}`
  const url = URL.parse(request.url ?? '/', origin)
  if (!url) throw new HTTPError(400, 'This isn’t a valid URL.')
  return {
    method: request.method ?? 'GET',
    path: url.pathname,
    query: url.searchParams,
    headers: request.headers,
    ip: request.socket.remoteAddress ?? '',
    origin,
    body: (limit = maxRequestSize.visitor) => readBody(request, limit),
  }
}

/** Decodes a part of a URL. */
export function decode(part: string): string {
  try {
    return decodeURIComponent(part)
  } catch {
    throw new HTTPError(400, 'This isn’t a valid URL.')
  }
}

async function readBody(request: IncomingMessage, limit: number): Promise<Buffer> {
  const parts: Buffer[] = []
  let size = 0
  try {
    for await (const part of request as AsyncIterable<Buffer>) {
      size += part.length
      // Keep receiving a body that is too large, without storing it: clients read the response only after they have
      // sent everything.
      if (size <= limit) parts.push(part)
    }
  } catch {
    throw new HTTPError(400, 'This request broke off.')
  }
  if (size > limit) throw new HTTPError(413, `This is more than ${Math.floor(limit / kilobyte)} KB.`)
  return Buffer.concat(parts)
}

/** The body, which must be a JSON object. */
export const readJSON = async (request: Request, limit?: number) =>
  parseJSONObject((await request.body(limit)).toString())

export const readForm = async (request: Request) => new URLSearchParams((await request.body()).toString())

export function parseJSONObject(text: string): Record<string, unknown> {
  let value: unknown
  try {
    value = JSON.parse(text)
  } catch {
    throw new HTTPError(400, 'The request body is not JSON.')
  }
  if (typeof value !== 'object' || value === null || Array.isArray(value)) {
    throw new HTTPError(400, 'The request body is not a JSON record.')
  }
  return value as Record<string, unknown>
}

export const json = (value: unknown, status = 200): Reply => ({
  status,
  headers: {'content-type': 'application/json; charset=utf-8'},
  body: JSON.stringify(value),
})

export function sendReply(response: ServerResponse, {status = 200, headers = {}, body = '', isLost}: Reply): void {
  if (isLost) {
    // Sends the headers first: browsers repeat a request by themselves if the connection closes without any response.
    response.writeHead(status, {...headers, 'content-length': 1}).flushHeaders()
    response.destroy()
    return
  }
  if (typeof body === 'string' || Buffer.isBuffer(body)) {
    response.writeHead(status, {'content-length': Buffer.byteLength(body), ...headers})
    response.end(body)
    return
  }
  response.writeHead(status, headers)
  // Closes the file if the client disconnects, and the connection if reading fails. The error needs no handling: the
  // response has already begun, so it can't become an error message.
  pipeline(body, response, () => {})
}

/**
 * Protects the server from websites that the developer visits. They could send requests to this port, or let their own
 * domain point to this machine (DNS rebinding). So the `Host` header must name this machine, and only the server's own
 * pages may use the local tools under `/local/`.
 */
export function checkHostAndOrigin({headers, path, origin}: Request): void {
  if (!/^(127\.0\.0\.1|localhost|\[::1\])(:\d+)?$/.test(headers.host ?? '')) {
    throw new HTTPError(403, 'This server answers only as 127.0.0.1 or localhost.')
  }
  if (path.startsWith('/local/') && headers.origin && headers.origin !== origin) {
    throw new HTTPError(403, 'Pages of another address have no business here.')
  }
}

/**
 * Lets pages of other origins read the reply, since the app may be served from another port. The local tools stay
 * closed to them.
 */
export const withCORS = (request: Request, reply: Reply): Reply =>
  request.path.startsWith('/local/')
    ? reply
    : {...reply, headers: {...reply.headers, 'access-control-allow-origin': '*', 'access-control-expose-headers': '*'}}

export const preflight = ({headers}: Request): Reply => ({
  status: 204,
  headers: {
    'access-control-allow-origin': '*',
    'access-control-allow-methods': 'GET, POST, PUT, PATCH, DELETE',
    'access-control-allow-headers': headers['access-control-request-headers'] ?? '*',
    'access-control-max-age': 7200,
  },
})

/** The status and message for an error. Unexpected errors are logged, and their details aren't sent. */
export function explain(error: unknown): {status: number; message: string} {
  if (error instanceof HTTPError) return error
  console.error(error)
  return {status: 500, message: 'Something went wrong on our side. Please try again.'}
}

export function errorReply(error: unknown): Reply {
  const {status, message} = explain(error)
  return json({success: false, message}, status)
}
