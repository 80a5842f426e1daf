import {type Changes, type Json, type Records, Refusal} from '../records.ts'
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
  /** They hear of each update in its step, with what stood before, and change what has to change with it. */
  readonly followers = new Set<(writes: Write[], before: Node) => void>()
  /** They hear what a step has changed in all, once that is kept. */
  readonly watchers = new Set<Watcher>()
  /** What the present step has written so far. */
  #written: Write[] | null = null

  /** A view that never changes, frozen. */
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
    this.inOneStep(() => {
      const before = this.root
      this.root = after
      for (const write of writes) this.#written?.push(write)
      for (const follow of this.followers) follow(writes, before)
    })
  }

  /** Nobody else can look before a step ends: so what it writes stands in the tree at once, and goes when it fails. */
  inOneStep<Result>(step: () => Result): Result {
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
    else if (writes.length > 0) for (const watcher of this.watchers) watcher(writes, before, this.root)
    return result
  }

  /** Several updates as a single one, with what stands at each place in the end. */
  #asOne(written: Write[], before: Node): Write[] {
    const places = placesOf(written)
    if (places.length === written.length) return written
    const writes = places.map(keys => ({keys, node: nodeAt(this.root, keys)}))
    // What is kept must lead to this very tree, also where a text has made way for a record that went again.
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

/** With one path above another, the outcome would hang on their order. */
function refuseOverlap(writes: Write[]): void {
  if (placesOf(writes).length < writes.length) throw new Refusal("One update can't write a record and a part of it.")
}

/** `keys`: of a place that is written to, and not only one below. */
type Place = {keys?: string[]; below: Map<string, Place>}

/** Where these write: each place once, and none below another. */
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
