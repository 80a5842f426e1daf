import {randomUUID} from 'node:crypto'
import type {WebSocket} from 'ws'
import type {Accounts, User} from '../accounts.ts'
import {maxLength} from '../http.ts'
import {type Json, RefusedError} from '../records.ts'
import {type Access, DeniedError, notAllowed} from './access.ts'
import {hashOf} from './hash.ts'
import {splitPath} from './keys.ts'
import type {Listener, Listeners} from './listeners.ts'
import {nodeAt, plainOf} from './node.ts'
import {inParts, joinParts} from './parts.ts'
import {readQuery, select} from './queries.ts'
import type {Tree} from './tree.ts'
import {writerFor} from './writer.ts'

type Backend = {
  tree: Tree
  listeners: Listeners
  access: Access
  accounts: Pick<Accounts, 'userOf' | 'whileValid'>
}

type Body = {[name: string]: Json | undefined}
/** Data of a reply with the status "ok". */
type Answer = Json | undefined

const maxPending = 256 * 1024 * 1024

/** Serves one database client until it disconnects. */
export function serveClient(socket: WebSocket, host: string, {tree, listeners, access, accounts}: Backend): void {
  let user: User | null = null
  let forgetUser = () => {}
  const listening = new Map<string, Listener>()
  const {write, addOnDisconnect, cancelOnDisconnect, runOnDisconnect} = writerFor(tree, access, () => user)

  const tell = (message: Buffer) => {
    // Disconnects a client that no longer receives anything, since its queued messages would fill the memory.
    if (socket.bufferedAmount > maxPending) return socket.terminate()
    for (const part of inParts(message)) socket.send(part, {binary: false})
  }
  const send = (message: object) => tell(Buffer.from(JSON.stringify(message)))

  const revoke = (id: string, {keys, query}: Listener, wire: Json | undefined) => {
    listening.delete(id)
    send({t: 'd', d: {a: 'c', b: {p: keys.join('/'), ...(query && {q: [wire]})}}})
  }

  /** The client reconnects by itself, with a new token if it still has a valid session. */
  const loseUser = () => {
    forgetUser()
    user = null
    send({t: 'd', d: {a: 'ac', b: {s: 'expired_token', d: 'This token does not count any more'}}})
    socket.close()
  }

  /** Another user, or nobody, may be allowed to read less. */
  const changeUser = (next: User | null) => {
    forgetUser()
    user = next
    forgetUser = next ? accounts.whileValid(next, loseUser) : () => {}
    for (const listener of [...listening.values()]) {
      if (listener.mayRead(tree.root)) continue
      listeners.remove(listener)
      listener.revoke()
    }
  }

  const answers: Record<string, (body: Body) => Answer> = {
    /** Set a value. With a hash of the value that the client has read, this is a transaction. */
    p({p, d, h}) {
      const path = textOf(p)
      const keys = splitPath(path)
      if (typeof h === 'string') {
        // Only clients that may read the value may learn whether it matches. Otherwise secrets could be guessed.
        if (!access.mayRead(user, tree.root, keys, null)) throw notAllowed()
        if (h !== hashOf(nodeAt(tree.root, keys))) throw new DeniedError('datastale', 'The value has changed')
      }
      write([[path, d ?? null]])
    },
    m({p, d}) {
      write(below(textOf(p), d))
    },
    /** Subscribe. */
    q({p, q, t}): Json {
      const keys = splitPath(textOf(p))
      const query = readQuery(q)
      const id = listenerID(keys, t)
      const listener: Listener = {
        keys,
        query,
        tag: typeof t === 'number' ? t : null,
        mayRead: root => access.mayRead(user, root, keys, query),
        tell,
        revoke: () => revoke(id, listener, q),
      }
      if (!listener.mayRead(tree.root)) throw notAllowed()
      const former = listening.get(id)
      if (former) listeners.remove(former)
      listening.set(id, listener)
      listeners.add(listener, tree.root)
      return query && !access.hasIndex(keys, query) ? {w: ['no_index']} : {}
    },
    /** Unsubscribe. */
    n({p, t}) {
      const id = listenerID(splitPath(textOf(p)), t)
      const listener = listening.get(id)
      if (listener) listeners.remove(listener)
      listening.delete(id)
    },
    /** Read once. */
    g({p, q}) {
      const keys = splitPath(textOf(p))
      const query = readQuery(q)
      if (!access.mayRead(user, tree.root, keys, query)) throw notAllowed()
      const node = nodeAt(tree.root, keys)
      if (!query) return plainOf(node)
      if (!access.hasIndex(keys, query))
        throw new RefusedError(`Index not defined, add ".indexOn": "${query.orderedBy}"`)
      return Object.fromEntries([...select(node, query)].map(([key, child]) => [key, plainOf(child)]))
    },
    auth({cred}) {
      const next = accounts.userOf(textOf(cred))
      if (!next) throw new DeniedError('invalid_token', 'This token does not count')
      changeUser(next)
      return {}
    },
    unauth() {
      changeUser(null)
    },
    /** Writes for when this client disconnects (`onDisconnect`). */
    o({p, d}) {
      addOnDisconnect([[textOf(p), d ?? null]])
    },
    om({p, d}) {
      addOnDisconnect(below(textOf(p), d))
    },
    oc({p}) {
      cancelOnDisconnect(textOf(p))
    },
    s: () => undefined,
    appcheck: () => undefined,
    // The client's own spelling.
    unappeck: () => undefined,
  }

  const hear = (text: string) => {
    const {t, d} = JSON.parse(text)
    if (t === 'c' && d?.t === 'p') return send({t: 'c', d: {t: 'o', d: {}}})
    if (t !== 'd' || typeof d?.r !== 'number') return
    send({t: 'd', d: {r: d.r, b: reply(d.a, d.b ?? {})}})
  }

  const reply = (action: string, body: Body): {s: string; d: Json} => {
    try {
      if (!Object.hasOwn(answers, action)) throw new RefusedError(`This server doesn't know the request "${action}".`)
      const answer = answers[action]?.(body)
      return {s: 'ok', d: answer === undefined ? '' : answer}
    } catch (error) {
      if (error instanceof DeniedError) return {s: error.status, d: error.message}
      if (error instanceof RefusedError) return {s: 'invalid_data', d: error.message}
      console.error(error)
      return {s: 'internal_error', d: 'Something went wrong on our side.'}
    }
  }

  const join = joinParts({
    hear,
    most: () => maxLength[user ? 'account' : 'visitor'],
    refuse(beginning) {
      const [, r] = /^\{"t":"d","d":\{"r":(\d+),/.exec(beginning) ?? []
      if (!r) throw new RefusedError('This is too long.')
      send({t: 'd', d: {r: Number(r), b: {s: 'too_big', d: 'This is too much at once.'}}})
    },
  })
  socket.on('message', data => {
    try {
      join(data.toString())
    } catch {
      socket.close(1008, 'This is not the database protocol.')
    }
  })
  socket.on('close', () => {
    forgetUser()
    for (const listener of listening.values()) listeners.remove(listener)
    runOnDisconnect()
  })
  // A broken connection closes by itself.
  socket.on('error', () => {})
  send({t: 'c', d: {t: 'h', d: {ts: Date.now(), v: '5', h: host, s: randomUUID()}}})
}

function textOf(value: Json | undefined): string {
  if (typeof value !== 'string') throw new RefusedError('This request lacks a text.')
  return value
}

const listenerID = (keys: string[], tag: Json | undefined) => `${keys.join('/')} ${typeof tag === 'number' ? tag : ''}`

/** The client's own limit. */
const maxPathLength = 768

/** The changes of an update with absolute paths. */
function below(path: string, changes: Json | undefined): [string, Json][] {
  // Every change repeats this path, so it is limited.
  if (path.length > maxPathLength) throw new RefusedError(`A path has at most ${maxPathLength} characters.`)
  if (typeof changes !== 'object' || changes === null) throw new RefusedError('An update is a record of changes.')
  return Object.entries(changes).map(([at, value]) => [`${path}/${at}`, value])
}
