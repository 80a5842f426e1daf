import type {Json} from '../records.ts'
import {type Node, nodeAt, plainOf} from './node.ts'
import {type Query, select} from './queries.ts'
import type {Tree, Write} from './tree.ts'

/** A client's listener for all changes at or below a path. */
export type Listener = {
  keys: string[]
  query: Query | null
  /** The client's number for a query. */
  tag: number | null
  mayRead(root: Node): boolean
  tell(message: Buffer): void
  /** Called instead of `tell` once the client may no longer read the path. */
  revoke(): void
}

type Shown = Map<string, Node>
type PathNode = {keys: string[]; below: Map<string, PathNode>; listeners: Map<Listener, Shown>}

const newPlace = (keys: string[]): PathNode => ({keys, below: new Map(), listeners: new Map()})

/** All listeners in a tree of paths, so that a write reaches only those that it affects. */
export class Listeners {
  readonly #top = newPlace([])

  constructor(tree: Tree) {
    tree.afterCommit.add((writes, before, after) => this.#announce(writes, before, after))
  }

  /** Adds a listener and sends it the current value. */
  add(listener: Listener, root: Node): void {
    let place = this.#top
    for (const [at, key] of listener.keys.entries()) {
      const next = place.below.get(key) ?? newPlace(listener.keys.slice(0, at + 1))
      place.below.set(key, next)
      place = next
    }
    const node = nodeAt(root, listener.keys)
    const shown = listener.query ? select(node, listener.query) : new Map()
    place.listeners.set(listener, shown)
    const value = listener.query
      ? Object.fromEntries([...shown].map(([key, child]) => [key, plainOf(child)]))
      : plainOf(node)
    listener.tell(message('d', listener.keys, value, listener.tag))
  }

  remove(listener: Listener): void {
    const way = [this.#top]
    for (const key of listener.keys) {
      const next = way.at(-1)?.below.get(key)
      if (!next) return
      way.push(next)
    }
    way.at(-1)?.listeners.delete(listener)
    for (let depth = way.length - 1; depth > 0; depth--) {
      const place = way[depth] as PathNode
      if (place.below.size > 0 || place.listeners.size > 0) break
      way[depth - 1]?.below.delete(place.keys.at(-1) as string)
    }
  }

  #announce(writes: Write[], before: Node, after: Node): void {
    for (const [place, touching] of this.#touched(writes)) {
      const node = nodeAt(after, place.keys)
      if (node === nodeAt(before, place.keys)) continue
      let text: Buffer | null = null
      const show = (listener: Listener, shown: Shown) => {
        if (!listener.mayRead(after)) {
          this.remove(listener)
          listener.revoke()
        } else if (listener.query) {
          const now = select(node, listener.query)
          const changes = difference(shown, now)
          if (Object.keys(changes).length === 0) return
          place.listeners.set(listener, now)
          listener.tell(message('m', place.keys, changes, listener.tag))
        } else {
          text ??= changeMessage(place.keys, node, touching)
          listener.tell(text)
        }
      }
      for (const [listener, shown] of [...place.listeners]) {
        try {
          show(listener, shown)
        } catch (error) {
          // The write is stored by now. Its writer and all other listeners must still be told.
          console.error(error)
          this.remove(listener)
        }
      }
    }
  }

  /** The paths with listeners above, at or below the written ones. */
  #touched(writes: Write[]): Map<PathNode, Write[]> {
    const touched = new Map<PathNode, Write[]>()
    const add = (place: PathNode, write: Write) => {
      if (place.listeners.size === 0) return
      const writesHere = touched.get(place)
      if (writesHere) writesHere.push(write)
      else touched.set(place, [write])
    }
    const addAll = (place: PathNode, write: Write) => {
      add(place, write)
      for (const next of place.below.values()) addAll(next, write)
    }
    for (const write of writes) {
      let place: PathNode | undefined = this.#top
      for (const key of write.keys) {
        add(place, write)
        place = place.below.get(key)
        if (!place) break
      }
      if (place) addAll(place, write)
    }
    return touched
  }
}

/** One message for all writes of an update, so that no client sees a partial one. */
function changeMessage(keys: string[], node: Node, writes: Write[]): Buffer {
  const [write] = writes
  if (!write || write.keys.length <= keys.length) return message('d', keys, plainOf(node), null)
  if (writes.length === 1) return message('d', write.keys, plainOf(write.node), null)
  const changes = writes.map(({keys: at, node: value}) => [at.slice(keys.length).join('/'), plainOf(value)])
  return message('m', keys, Object.fromEntries(changes), null)
}

function difference(before: Shown, after: Shown): Record<string, Json> {
  const changes: Record<string, Json> = {}
  for (const key of before.keys()) if (!after.has(key)) changes[key] = null
  for (const [key, node] of after) if (before.get(key) !== node) changes[key] = plainOf(node)
  return changes
}

function message(action: 'd' | 'm', keys: string[], value: Json, tag: number | null): Buffer {
  const body = {p: keys.join('/'), d: value, ...(tag !== null && {t: tag})}
  return Buffer.from(JSON.stringify({t: 'd', d: {a: action, b: body}}))
}
