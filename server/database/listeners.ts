import type {Json} from '../records.ts'
import {type Node, nodeAt, plainOf} from './node.ts'
import {type Query, select} from './queries.ts'
import type {Tree, Write} from './tree.ts'

/** A client's listener for all changes at or below a path. */
export type Listener = {
  keys: string[]
  query: Query | null
  /** The number that the client has given to a query. Null without a query. */
  tag: number | null
  mayRead(root: Node): boolean
  send(message: Buffer): void
  /** Called instead of `send` if the client may no longer read the path. */
  revoke(): void
}

/** The children that a listener with a query has received, by key. Empty without a query. */
type SentChildren = Map<string, Node>
/** The listeners at a path, and those below it. */
type PathNode = {keys: string[]; children: Map<string, PathNode>; listeners: Map<Listener, SentChildren>}

const newPathNode = (keys: string[]): PathNode => ({keys, children: new Map(), listeners: new Map()})

/** All listeners in a tree of paths, so that a write reaches only those that it affects. */
export class Listeners {
  readonly #root = newPathNode([])

  constructor(tree: Tree) {
    tree.afterCommit.add((writes, before, after) => this.#notify(writes, before, after))
  }

  /** Adds a listener and sends it the current value. */
  add(listener: Listener, root: Node): void {
    let pathNode = this.#root
    for (const [depth, key] of listener.keys.entries()) {
      const next = pathNode.children.get(key) ?? newPathNode(listener.keys.slice(0, depth + 1))
      pathNode.children.set(key, next)
      pathNode = next
    }
    const node = nodeAt(root, listener.keys)
    const sent = listener.query ? select(node, listener.query) : new Map()
    pathNode.listeners.set(listener, sent)
    const value = listener.query
      ? Object.fromEntries([...sent].map(([key, child]) => [key, plainOf(child)]))
      : plainOf(node)
    listener.send(message('d', listener.keys, value, listener.tag))
  }

  remove(listener: Listener): void {
    const pathNodes = [this.#root]
    for (const key of listener.keys) {
      const next = pathNodes.at(-1)?.children.get(key)
      if (!next) return
      pathNodes.push(next)
    }
    pathNodes.at(-1)?.listeners.delete(listener)
    for (let depth = pathNodes.length - 1; depth > 0; depth--) {
      const pathNode = pathNodes[depth] as PathNode
      if (pathNode.children.size > 0 || pathNode.listeners.size > 0) break
      pathNodes[depth - 1]?.children.delete(pathNode.keys.at(-1) as string)
    }
  }

  #notify(writes: Write[], before: Node, after: Node): void {
    for (const [pathNode, writesHere] of this.#affected(writes)) {
      const node = nodeAt(after, pathNode.keys)
      if (node === nodeAt(before, pathNode.keys)) continue
      let sharedMessage: Buffer | null = null
      const notify = (listener: Listener, sent: SentChildren) => {
        if (!listener.mayRead(after)) {
          this.remove(listener)
          listener.revoke()
        } else if (listener.query) {
          const current = select(node, listener.query)
          const changes = difference(sent, current)
          if (Object.keys(changes).length === 0) return
          pathNode.listeners.set(listener, current)
          listener.send(message('m', pathNode.keys, changes, listener.tag))
        } else {
          sharedMessage ??= changeMessage(pathNode.keys, node, writesHere)
          listener.send(sharedMessage)
        }
      }
      for (const [listener, sent] of [...pathNode.listeners]) {
        try {
          notify(listener, sent)
        } catch (error) {
          // The write is already stored. So the writer must get its reply, and all other listeners their message.
          console.error(error)
          this.remove(listener)
        }
      }
    }
  }

  /** All paths with listeners that are above, at or below a written path, with the writes that affect them. */
  #affected(writes: Write[]): Map<PathNode, Write[]> {
    const affected = new Map<PathNode, Write[]>()
    const add = (pathNode: PathNode, write: Write) => {
      if (pathNode.listeners.size === 0) return
      const previousWrites = affected.get(pathNode)
      if (previousWrites) previousWrites.push(write)
      else affected.set(pathNode, [write])
    }
    const addAll = (pathNode: PathNode, write: Write) => {
      add(pathNode, write)
      for (const next of pathNode.children.values()) addAll(next, write)
    }
    for (const write of writes) {
      let pathNode: PathNode | undefined = this.#root
      for (const key of write.keys) {
        add(pathNode, write)
        pathNode = pathNode.children.get(key)
        if (!pathNode) break
      }
      if (pathNode) addAll(pathNode, write)
    }
    return affected
  }
}

/** One message for all writes of a transaction, so that clients never see only some of its changes. */
function changeMessage(keys: string[], node: Node, writes: Write[]): Buffer {
  const [write] = writes
  if (!write || write.keys.length <= keys.length) return message('d', keys, plainOf(node), null)
  if (writes.length === 1) return message('d', write.keys, plainOf(write.node), null)
  const changes = writes.map(({keys: at, node: value}) => [at.slice(keys.length).join('/'), plainOf(value)])
  return message('m', keys, Object.fromEntries(changes), null)
}

function difference(before: SentChildren, after: SentChildren): Record<string, Json> {
  const changes: Record<string, Json> = {}
  for (const key of before.keys()) if (!after.has(key)) changes[key] = null
  for (const [key, node] of after) if (before.get(key) !== node) changes[key] = plainOf(node)
  return changes
}

/**
 * The message that tells a client about a change. The action "d" replaces the value at the path, "m" merges into it.
 * `socket.ts` explains the protocol.
 */
function message(action: 'd' | 'm', keys: string[], value: Json, tag: number | null): Buffer {
  const body = {p: keys.join('/'), d: value, ...(tag !== null && {t: tag})}
  return Buffer.from(JSON.stringify({t: 'd', d: {a: action, b: body}}))
}
