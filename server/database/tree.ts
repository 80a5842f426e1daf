import {type Changes, type Json, type Records, RefusedError} from '../records.ts'
import {newKey, splitPath} from './keys.ts'
import {type Node, nodeAt, nodeFrom, plainOf, withNodeAt} from './node.ts'

/** A new value for one path. */
export type Write = {keys: string[]; node: Node}

type AfterCommit = (writes: Write[], before: Node, after: Node) => void

/** All records as one tree. The writes of an update are applied together or not at all. */
export class Tree implements Records {
  root: Node = null
  /** Stores the writes of a transaction permanently, before it ends. If this throws, they are undone. */
  keep: (writes: Write[]) => void = () => {}
  /**
   * Called after each update, within the same transaction. Triggers write everything else that has to change together
   * with the updated records. `before` is the tree before the update.
   */
  readonly triggers = new Set<(writes: Write[], before: Node) => void>()
  /** Called after each transaction is stored, with all its writes. */
  readonly afterCommit = new Set<AfterCommit>()
  /** The writes of the current transaction so far. Null outside transactions. */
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

  /** Applies writes and runs the triggers. `after` is the tree with these writes, if the caller has it already. */
  commit(writes: Write[], after = this.with(writes)): void {
    this.transaction(() => {
      const before = this.root
      this.root = after
      for (const write of writes) this.#written?.push(write)
      for (const trigger of this.triggers) trigger(writes, before)
    })
  }

  /**
   * Applies all writes of `step`, or none if it throws. `step` is synchronous, so nothing else runs before the
   * transaction ends. A nested transaction is a part of the outer one.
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
        writes = this.#combine(written, before)
        this.keep(writes)
      }
    } catch (error) {
      this.root = before
      throw error
    } finally {
      this.#written = outer
    }
    if (outer) for (const write of written) outer.push(write)
    else if (writes.length > 0) for (const listener of this.afterCommit) listener(writes, before, this.root)
    return result
  }

  /** Combines several updates into one, with the final value of each path. */
  #combine(written: Write[], before: Node): Write[] {
    const paths = topmostPaths(written)
    if (paths.length === written.length) return written
    const writes = paths.map(keys => ({keys, node: nodeAt(this.root, keys)}))
    // After a restart, the tree is built from the combined writes, since only these are stored. So the current tree is
    // built from them, too. Otherwise the two trees could differ. For example, `a` is a text, and a transaction writes
    // `a/b` and then removes it. The first write replaces the text, so `a` is empty at the end. But the combined write
    // only removes `a/b`, which keeps the text.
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

/** Refuses updates in which one path is above another: their result would depend on the order. */
function refuseOverlap(writes: Write[]): void {
  if (topmostPaths(writes).length < writes.length)
    throw new RefusedError("One update can't write a record and a part of it.")
}

/** A path in the tree of written paths. It has `keys` if the path itself is written, not only something below it. */
type PathNode = {keys?: string[]; children: Map<string, PathNode>}

/** The written paths, without duplicates and without paths below another written path. */
function topmostPaths(writes: Write[]): string[][] {
  if (writes.length < 2) return writes.map(({keys}) => keys)
  const root: PathNode = {children: new Map()}
  for (const {keys} of writes) {
    let node = root
    for (const key of keys) {
      const next = node.children.get(key) ?? {children: new Map()}
      node.children.set(key, next)
      node = next
    }
    node.keys = keys
  }
  const topmost: string[][] = []
  const collect = ({keys, children}: PathNode) => {
    if (keys) topmost.push(keys)
    else for (const node of children.values()) collect(node)
  }
  collect(root)
  return topmost
}
