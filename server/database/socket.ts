import {randomUUID} from 'node:crypto'
import type {WebSocket} from 'ws'
import type {Accounts, User} from '../accounts.ts'
import {maxRequestSize} from '../http.ts'
import {type Json, RefusedError} from '../records.ts'
import {type Access, DatabaseError, notAllowed} from './access.ts'
import {hashOf} from './hash.ts'
import {splitPath} from './keys.ts'
import type {Listener, Listeners} from './listeners.ts'
import {nodeAt, plainOf} from './node.ts'
import {joinParts, splitIntoParts} from './parts.ts'
import {readQuery, select} from './queries.ts'
import type {Tree} from './tree.ts'
import {writerFor} from './writer.ts'

type Backend = {
  tree: Tree
  listeners: Listeners
  access: Access
  accounts: Pick<Accounts, 'userOf' | 'whileValid'>
}

// The protocol of the database client. All messages are JSON texts:
// - Requests: {t: 'd', d: {r: number of the request, a: action, b: body}}
// - Replies: {t: 'd', d: {r: the same number, b: {s: status, d: data}}}
// - Changes for listeners: {t: 'd', d: {a: action, b: {p: path, d: data, t: tag of the query}}}
// - Messages about the connection: {t: 'c', d: {t: type, d: data}}, for example "h" for the handshake at the start

/** The body of a request. `p` is its path, and `d` its data. */
type Body = {[name: string]: Json | undefined}
/** Data of a reply with the status "ok". */
type ReplyData = Json | undefined

/** Maximum size of the messages that wait for a slow client, in bytes. */
const maxPending = 256 * 1024 * 1024

/** Serves one database client until it disconnects. */
export function serveClient(socket: WebSocket, host: string, {tree, listeners, access, accounts}: Backend): void {
  let user: User | null = null
  let stopWatchingToken = () => {}
  const listenersByID = new Map<string, Listener>()
  const {write, addOnDisconnect, cancelOnDisconnect, runOnDisconnect} = writerFor(tree, access, () => user)

  const sendBuffer = (message: Buffer) => {
    // Disconnects a client that no longer receives anything, since its queued messages would fill the memory.
    if (socket.bufferedAmount > maxPending) return socket.terminate()
    for (const part of splitIntoParts(message)) socket.send(part, {binary: false})
  }
  const send = (message: object) => sendBuffer(Buffer.from(JSON.stringify(message)))

  /** Tells the client that it may no longer listen. */
  const revoke = (id: string, {keys, query}: Listener, wireQuery: Json | undefined) => {
    listenersByID.delete(id)
    send({t: 'd', d: {a: 'c', b: {p: keys.join('/'), ...(query && {q: [wireQuery]})}}})
  }

  /** Disconnects the client. It reconnects by itself, with a new token if it still has a valid session. */
  const onTokenInvalid = () => {
    stopWatchingToken()
    user = null
    send({t: 'd', d: {a: 'ac', b: {s: 'expired_token', d: 'This token does not count any more'}}})
    socket.close()
  }

  /** Signs in another user, or nobody. Ends the listeners for what that user may not read. */
  const changeUser = (next: User | null) => {
    stopWatchingToken()
    user = next
    stopWatchingToken = next ? accounts.whileValid(next, onTokenInvalid) : () => {}
    for (const listener of [...listenersByID.values()]) {
      if (listener.mayRead(tree.root)) continue
      listeners.remove(listener)
      listener.revoke()
    }
  }

  /** Handles the requests, by action. The protocol defines the letters. */
  const handlers: Record<string, (body: Body) => ReplyData> = {
    /** Set a value. With `h`, the hash of the value that the client has read, this is a transaction. */
    p({p, d, h}) {
      const path = stringFrom(p)
      const keys = splitPath(path)
      if (typeof h === 'string') {
        // Only clients that may read the value may learn whether it matches. Otherwise secrets could be guessed.
        if (!access.mayRead(user, tree.root, keys, null)) throw notAllowed()
        if (h !== hashOf(nodeAt(tree.root, keys))) throw new DatabaseError('datastale', 'The value has changed')
      }
      write([[path, d ?? null]])
    },
    /** Update several values. */
    m({p, d}) {
      write(changesAt(stringFrom(p), d))
    },
    /** Subscribe. `q` is the query, and `t` its tag. */
    q({p, q, t}): Json {
      const keys = splitPath(stringFrom(p))
      const query = readQuery(q)
      const id = listenerID(keys, t)
      const listener: Listener = {
        keys,
        query,
        tag: typeof t === 'number' ? t : null,
        mayRead: root => access.mayRead(user, root, keys, query),
        send: sendBuffer,
        revoke: () => revoke(id, listener, q),
      }
      if (!listener.mayRead(tree.root)) throw notAllowed()
      const previous = listenersByID.get(id)
      if (previous) listeners.remove(previous)
      listenersByID.set(id, listener)
      listeners.add(listener, tree.root)
      return query && !access.hasIndex(keys, query) ? {w: ['no_index']} : {}
    },
    /** Unsubscribe. */
    n({p, t}) {
      const id = listenerID(splitPath(stringFrom(p)), t)
      const listener = listenersByID.get(id)
      if (listener) listeners.remove(listener)
      listenersByID.delete(id)
    },
    /** Read once. */
    g({p, q}) {
      const keys = splitPath(stringFrom(p))
      const query = readQuery(q)
      if (!access.mayRead(user, tree.root, keys, query)) throw notAllowed()
      const node = nodeAt(tree.root, keys)
      if (!query) return plainOf(node)
      if (!access.hasIndex(keys, query))
        throw new RefusedError(`Index not defined, add ".indexOn": "${query.orderedBy}"`)
      return Object.fromEntries([...select(node, query)].map(([key, child]) => [key, plainOf(child)]))
    },
    auth({cred}) {
      const next = accounts.userOf(stringFrom(cred))
      if (!next) throw new DatabaseError('invalid_token', 'This token does not count')
      changeUser(next)
      return {}
    },
    unauth() {
      changeUser(null)
    },
    /** Set a value when this client disconnects (`onDisconnect`). */
    o({p, d}) {
      addOnDisconnect([[stringFrom(p), d ?? null]])
    },
    /** Update several values when this client disconnects. */
    om({p, d}) {
      addOnDisconnect(changesAt(stringFrom(p), d))
    },
    /** Cancel the writes at or below a path that were planned for the disconnection. */
    oc({p}) {
      cancelOnDisconnect(stringFrom(p))
    },
    // Statistics and app attestation, which this server ignores.
    s: () => undefined,
    appcheck: () => undefined,
    // Spelled like this by the client.
    unappeck: () => undefined,
  }

  const onMessage = (text: string) => {
    const {t, d} = JSON.parse(text)
    // A ping.
    if (t === 'c' && d?.t === 'p') return send({t: 'c', d: {t: 'o', d: {}}})
    if (t !== 'd' || typeof d?.r !== 'number') return
    send({t: 'd', d: {r: d.r, b: reply(d.a, d.b ?? {})}})
  }

  const reply = (action: string, body: Body): {s: string; d: Json} => {
    try {
      if (!Object.hasOwn(handlers, action)) throw new RefusedError(`This server doesn't know the request "${action}".`)
      const data = handlers[action]?.(body)
      return {s: 'ok', d: data === undefined ? '' : data}
    } catch (error) {
      if (error instanceof DatabaseError) return {s: error.status, d: error.message}
      if (error instanceof RefusedError) return {s: 'invalid_data', d: error.message}
      console.error(error)
      return {s: 'internal_error', d: 'Something went wrong on our side.'}
    }
  }

  const receivePart = joinParts({
    onMessage,
    maxLength: () => maxRequestSize[user ? 'signedIn' : 'visitor'],
    onTooLong(beginning) {
      // The reply needs the number of the request.
      const [, r] = /^\{"t":"d","d":\{"r":(\d+),/.exec(beginning) ?? []
      if (!r) throw new RefusedError('This is too long.')
      send({t: 'd', d: {r: Number(r), b: {s: 'too_big', d: 'This is too much at once.'}}})
    },
  })
  socket.on('message', data => {
    try {
      receivePart(data.toString())
    } catch {
      socket.close(1008, 'This is not the database protocol.')
    }
  })
  socket.on('close', () => {
    stopWatchingToken()
    for (const listener of listenersByID.values()) listeners.remove(listener)
    runOnDisconnect()
  })
  // A broken connection closes by itself.
  socket.on('error', () => {})
  send({t: 'c', d: {t: 'h', d: {ts: Date.now(), v: '5', h: host, s: randomUUID()}}})
}

function stringFrom(value: Json | undefined): string {
  if (typeof value !== 'string') throw new RefusedError('This request lacks a text.')
  return value
}

const listenerID = (keys: string[], tag: Json | undefined) => `${keys.join('/')} ${typeof tag === 'number' ? tag : ''}`

/** The client library refuses longer paths, too. */
const maxPathLength = 768

/** The changes of an update at `path`, with absolute paths. */
function changesAt(path: string, changes: Json | undefined): [string, Json][] {
  // The result repeats this path for each change. A long path with many changes would fill the memory.
  if (path.length > maxPathLength) throw new RefusedError(`A path has at most ${maxPathLength} characters.`)
  if (typeof changes !== 'object' || changes === null) throw new RefusedError('An update is a record of changes.')
  return Object.entries(changes).map(([at, value]) => [`${path}/${at}`, value])
}
