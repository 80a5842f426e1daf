import {type Changes, type Json, type Records, RefusedError} from '../records.ts'
import {newKey, splitPath} from './keys.ts'
import {type Node, nodeAt, nodeFrom, plainOf, withNodeAt} from './node.ts'

/** A new value for one path. */
export type Write = {keys: string[]; node: Node}

type AfterCommit = (writes: Write[], before: Node, after: Node) => void

/** All records as one tree. The writes of an update are applied together or not at all. */
export class Tree implements Records {
  root: Node = null
  /** Called before a change takes effect. If it throws, nothing is changed. */
  keep: (writes: Write[]) => void = () => {}
  /**
   * Triggers: called within the transaction after each update, with the tree before it. They write what has to change
   * with it.
   */
  readonly triggers = new Set<(writes: Write[], before: Node) => void>()
  /** Called after each transaction is stored, with all its writes. */
  readonly afterCommit = new Set<AfterCommit>()
  /** What the current transaction has written so far. */
  #written: Write[] | null = null

  /** The frozen JSON value at a path. */
  get(path: string): Json {
    return plainOf(nodeAt(this.root, splitPath(path)))
  }

  update(changes: Changes): void {
    this.commit(Object.entries(changes).map(([path, value]) => writeOf(splitPath(path), value)))
  }

  newKey(): string {
    return newKey()
  }

  commit(writes: Write[], after = this.with(writes)): void {
    this.transaction(() => {
      const before = this.root
      this.root = after
      for (const write of writes) this.#written?.push(write)
      for (const follow of this.triggers) follow(writes, before)
    })
  }

  /**
   * Runs a transaction: all of its writes or none. Nothing else runs meanwhile, so its writes are visible in the tree
   * at once, and are undone if it fails.
   */
  transaction<Result>(step: () => Result): Result {
    const [outer, before] = [this.#written, this.root]
    const written: Write[] = []
    this.#written = written
    let result: Result
    let writes = written
    try {
      result = step()
      if (!outer && written.length > 0) {
        writes = this.#asOne(written, before)
        this.keep(writes)
      }
    } catch (error) {
      this.root = before
      throw error
    } finally {
      this.#written = outer
    }
    if (outer) for (const write of written) outer.push(write)
    else if (writes.length > 0) for (const watcher of this.afterCommit) watcher(writes, before, this.root)
    return result
  }

  /** Combines several updates into one, with the final value of each path. */
  #asOne(written: Write[], before: Node): Write[] {
    const places = placesOf(written)
    if (places.length === written.length) return written
    const writes = places.map(keys => ({keys, node: nodeAt(this.root, keys)}))
    // The stored update must result in exactly this tree, even where a text was replaced by a record that was removed
    // again.
    this.root = before
    this.root = this.with(writes)
    return writes
  }

  /** The tree as it would be after these writes. */
  with(writes: Write[]): Node {
    refuseOverlap(writes)
    return writes.reduce((tree, {keys, node}) => withNodeAt(tree, keys, node), this.root)
  }
}

export const writeOf = (keys: string[], value: Json): Write => ({keys, node: nodeFrom(value, keys.length)})

/** If one path were above another, the result would depend on their order. */
function refuseOverlap(writes: Write[]): void {
  if (placesOf(writes).length < writes.length)
    throw new RefusedError("One update can't write a record and a part of it.")
}

/** `keys` is set for a path that is written itself, not only something below it. */
type Place = {keys?: string[]; below: Map<string, Place>}

/** The written paths: each one once, and none below another. */
function placesOf(writes: Write[]): string[][] {
  if (writes.length < 2) return writes.map(({keys}) => keys)
  const top: Place = {below: new Map()}
  for (const {keys} of writes) {
    let place = top
    for (const key of keys) {
      const next = place.below.get(key) ?? {below: new Map()}
      place.below.set(key, next)
      place = next
    }
    place.keys = keys
  }
  const highest: string[][] = []
  const collect = ({keys, below}: Place) => {
    if (keys) highest.push(keys)
    else for (const place of below.values()) collect(place)
  }
  collect(top)
  return highest
}
