import {type Json, RefusedError} from '../records.ts'
import {checkDepth, checkKey, compareKeys} from './keys.ts'

type Leaf = string | number | boolean

/** A value in the tree. Nodes are immutable: a write creates new nodes along its path and shares the rest. */
export type Node = Leaf | Branch | null

type Child = Leaf | Branch
type Page = {keys: string[]; nodes: Child[]; size: number}

const pageSize = 64

/**
 * Named children, sorted by key. They are stored in pages, so that changing a node with many children copies only one
 * page.
 */
export class Branch {
  /** Total length of all keys and values below, in characters. */
  readonly size: number
  readonly #pages: Page[]
  #plain: Json = null

  constructor(pages: Page[], size: number) {
    this.#pages = pages
    this.size = size
  }

  get(key: string): Node {
    const page = this.#pages[this.#pageFor(key)]
    return page?.nodes[search(page.keys, key)] ?? null
  }

  /** A copy of this branch with one child replaced; null removes it. Without children, the result is null. */
  with(key: string, node: Node): Node {
    const pageIndex = this.#pageFor(key)
    const {keys, nodes, size} = this.#pages[pageIndex] as Page
    const index = search(keys, key)
    const isFound = index >= 0
    if (!isFound && node === null) return this
    const from = isFound ? index : ~index
    const newPages =
      node === null
        ? pagesOf(keys.toSpliced(from, 1), nodes.toSpliced(from, 1))
        : pagesOf(isFound ? keys : keys.toSpliced(from, 0, key), nodes.toSpliced(from, isFound ? 1 : 0, node))
    const pages = this.#pages.toSpliced(pageIndex, 1, ...newPages)
    return pages.length > 0 ? new Branch(pages, this.size - size + sumOf(newPages)) : null
  }

  *entries(): Generator<[string, Child]> {
    for (const {keys, nodes} of this.#pages) {
      for (const [at, key] of keys.entries()) yield [key, nodes[at] as Child]
    }
  }

  *entriesBackwards(): Generator<[string, Child]> {
    for (const {keys, nodes} of this.#pages.toReversed()) {
      for (let at = keys.length - 1; at >= 0; at--) yield [keys[at] as string, nodes[at] as Child]
    }
  }

  /**
   * The value as JSON. Created once and shared by all readers, so it is frozen. Children with the keys 0, 1, 2 and so
   * on become an array.
   */
  plain(): Json {
    this.#plain ??= freeze(this.#toPlain())
    return this.#plain
  }

  #toPlain(): Json {
    const keys = this.#pages.flatMap(page => page.keys)
    const values = this.#pages.flatMap(page => page.nodes.map(plainOf))
    if (keys.every((key, at) => key === String(at))) return values
    const record: {[key: string]: Json} = {}
    for (const [at, key] of keys.entries()) record[key] = values[at] as Json
    return record
  }

  #pageFor(key: string): number {
    let low = 0
    let high = this.#pages.length - 1
    while (low < high) {
      const middle = (low + high + 1) >> 1
      if (compareKeys(this.#pages[middle]?.keys[0] as string, key) <= 0) low = middle
      else high = middle - 1
    }
    return low
  }
}

/** The index of a key in a sorted list. If the key is missing: `~index`, with the index at which it belongs. */
function search(keys: string[], key: string): number {
  let low = 0
  let high = keys.length - 1
  while (low <= high) {
    const middle = (low + high) >> 1
    const order = compareKeys(keys[middle] as string, key)
    if (order === 0) return middle
    if (order < 0) low = middle + 1
    else high = middle - 1
  }
  return ~low
}

/** Divides sorted children into pages. If they need several, each is half full, so that there is room for more. */
function pagesOf(keys: string[], nodes: Child[]): Page[] {
  if (keys.length === 0) return []
  const length = keys.length <= pageSize ? pageSize : pageSize / 2
  const pages: Page[] = []
  for (let from = 0; from < keys.length; from += length) {
    const [names, part] = [keys.slice(from, from + length), nodes.slice(from, from + length)]
    const size = part.reduce((sum: number, node, at) => sum + (names[at] as string).length + sizeOf(node), 0)
    pages.push({keys: names, nodes: part, size})
  }
  return pages
}

const sumOf = (pages: Page[]) => pages.reduce((sum, page) => sum + page.size, 0)

/** The size of a value in characters. Numbers count with the length of their text. */
export const sizeOf = (node: Node) => (node instanceof Branch ? node.size : String(node ?? '').length)

function freeze(value: Json): Json {
  Object.freeze(value)
  return value
}

/** The value of a node as JSON. */
export const plainOf = (node: Node): Json => (node instanceof Branch ? node.plain() : node)

/** Creates a node from JSON. Arrays become numbered children. Null, empty arrays and empty objects are omitted. */
export function nodeFrom(value: Json, depth = 0): Node {
  if (value === null || typeof value === 'string' || typeof value === 'boolean') return value
  if (typeof value === 'number') {
    if (!Number.isFinite(value)) throw new RefusedError('This number can’t be stored.')
    return value
  }
  if (typeof value !== 'object') throw new TypeError(`${typeof value} ${value} can't be stored`)
  checkDepth(depth)
  const children = Object.entries(value)
    .map(([key, child]): [string, Node] => [checkKey(key), nodeFrom(child, depth + 1)])
    .filter((entry): entry is [string, Child] => entry[1] !== null)
    .sort(([a], [b]) => compareKeys(a, b))
  return branchOf(children)
}

/** Creates a branch from sorted children. */
function branchOf(children: [string, Child][]): Node {
  if (children.length === 0) return null
  const pages = pagesOf(
    children.map(([key]) => key),
    children.map(([, node]) => node),
  )
  return new Branch(pages, sumOf(pages))
}

export function nodeAt(node: Node, keys: string[]): Node {
  let found = node
  for (const key of keys) {
    if (!(found instanceof Branch)) return null
    found = found.get(key)
  }
  return found
}

/** A copy of the tree with another value at that path. */
export function withNodeAt(tree: Node, keys: string[], value: Node, from = 0): Node {
  const key = keys[from]
  if (key === undefined) return value
  const child = withNodeAt(tree instanceof Branch ? tree.get(key) : null, keys, value, from + 1)
  if (tree instanceof Branch) return tree.with(key, child)
  // Removing something below a text or number doesn't change it.
  return child === null ? tree : branchOf([[key, child]])
}
