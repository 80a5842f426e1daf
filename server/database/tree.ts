import {type Json, type Records, Refusal} from '../api/contract.ts'
import {newKey, splitPath} from './keys.ts'
import {type Node, nodeAt, nodeFrom, plainOf, withNodeAt} from './node.ts'

/** One place that gets a new value. */
export type Write = {keys: string[]; node: Node}

type Watcher = (writes: Write[], before: Node, after: Node) => void

/** All records, as one tree. Several writes are applied together or not at all. */
export class Tree implements Records {
  root: Node = null
  /** Called before a change counts; when it throws, nothing has changed. */
  keep: (writes: Write[]) => void = () => {}
  readonly watchers = new Set<Watcher>()

  /** A view that never changes, frozen. */
  get(path: string): Json {
    return plainOf(nodeAt(this.root, splitPath(path)))
  }

  update(changes: Record<string, Json>): void {
    this.commit(Object.entries(changes).map(([path, value]) => writeOf(splitPath(path), value)))
  }

  newKey(): string {
    return newKey()
  }

  commit(writes: Write[], after = this.with(writes)): void {
    const before = this.root
    this.keep(writes)
    this.root = after
    for (const watcher of this.watchers) watcher(writes, before, after)
  }

  /** The tree as it would be after these writes. */
  with(writes: Write[]): Node {
    refuseOverlap(writes)
    return writes.reduce((tree, {keys, node}) => withNodeAt(tree, keys, node), this.root)
  }
}

export const writeOf = (keys: string[], value: Json): Write => ({keys, node: nodeFrom(value, keys.length)})

/** With one path above another, the outcome would hang on their order. */
function refuseOverlap(writes: Write[]): void {
  if (writes.length < 2) return
  const paths = new Set(writes.map(({keys}) => keys.join('/')))
  const above = writes.some(({keys}) => keys.some((_, length) => paths.has(keys.slice(0, length).join('/'))))
  if (above || paths.size < writes.length) throw new Refusal("One update can't write a record and a part of it.")
}
