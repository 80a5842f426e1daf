import {type Json, RefusedError} from '../records.ts'
import {compareKeys, splitPath} from './keys.ts'
import {Branch, type Node, nodeAt, nodeFrom} from './node.ts'

type SortPosition = {value: Node; key: string}
type Bound = SortPosition & {inclusive: boolean}

/**
 * Selects children of a node: those that are within the bounds and the limit if the children are sorted by `orderedBy`.
 */
export type Query = {
  /** ".key", ".value" or the path of a child. Null sorts by key. */
  orderedBy: string | null
  start: Bound | null
  end: Bound | null
  limit: number | null
  fromEnd: boolean
}

/** Keys that the client uses for positions before and after all real keys. */
const minName = '[MIN_NAME]'
const maxName = '[MAX_NAME]'

/**
 * Parses a query as the client sends it. Null if it selects everything. The fields are:
 * - i: the order ("index")
 * - sp, sn, sin: value and key of the start, and whether it is included
 * - ep, en, ein: the same for the end
 * - l, vf: the limit, and from which side it counts ("r" for the end)
 */
export function readQuery(wireQuery: unknown): Query | null {
  if (wireQuery === undefined || wireQuery === null) return null
  if (typeof wireQuery !== 'object') throw new RefusedError('This isn’t a valid query.')
  const {i, sp, sn, sin, ep, en, ein, l, vf} = wireQuery as Record<string, Json | undefined>
  const orderedBy = typeof i === 'string' ? i : null
  // Refuses an invalid order now. Otherwise, `select` could throw later, while another client changes the data.
  valueFor(orderedBy)
  const bound = (value: Json | undefined, key: Json | undefined, outermost: string, inclusive: boolean) => {
    if (value === undefined) return null
    if (orderedBy === '.key') return {value: null, key: String(value), inclusive}
    return {value: nodeFrom(value), key: typeof key === 'string' ? key : outermost, inclusive}
  }
  const start = bound(sp, sn, minName, sin !== false)
  const end = bound(ep, en, maxName, ein !== false)
  const limit = typeof l === 'number' && l > 0 ? l : null
  return start || end || limit ? {orderedBy, start, end, limit, fromEnd: vf === 'r'} : null
}

/** The children that a query selects. */
export function select(node: Node, query: Query): Map<string, Exclude<Node, null>> {
  const found: [string, Exclude<Node, null>][] = []
  if (!(node instanceof Branch)) return new Map()
  const {orderedBy, start, end, limit, fromEnd} = query
  const inKeyOrder = orderedBy === null || orderedBy === '.key'
  const sortedBy = valueFor(orderedBy)
  for (const [key, child] of fromEnd ? node.entriesBackwards() : node.entries()) {
    const position = {value: sortedBy(child), key}
    if (start && isBeyond(start, compare(start, position))) continue
    if (end && isBeyond(end, compare(position, end))) continue
    found.push([key, child])
    if (inKeyOrder && found.length === limit) break
  }
  if (!inKeyOrder && limit !== null && found.length > limit) {
    const direction = fromEnd ? -1 : 1
    found.sort(([a, x], [b, y]) => direction * compare({value: sortedBy(x), key: a}, {value: sortedBy(y), key: b}))
    found.length = limit
  }
  return new Map(found)
}

const isBeyond = (bound: Bound, order: number) => order > 0 || (order === 0 && !bound.inclusive)

function valueFor(orderedBy: string | null): (child: Node) => Node {
  if (orderedBy === null || orderedBy === '.key') return () => null
  if (orderedBy === '.value') return child => child
  const keys = splitPath(orderedBy)
  return child => nodeAt(child, keys)
}

function compare(a: SortPosition, b: SortPosition): number {
  return compareValues(a.value, b.value) || compareNames(a.key, b.key)
}

function compareNames(a: string, b: string): number {
  if (a === b) return 0
  if (a === minName || b === maxName) return -1
  if (b === minName || a === maxName) return 1
  return compareKeys(a, b)
}

/** Order: null, false, true, numbers, texts, and last all nodes with children. */
function compareValues(a: Node, b: Node): number {
  const order = rank(a) - rank(b)
  if (order !== 0 || a === null || b === null || a instanceof Branch || b instanceof Branch) return order
  return a < b ? -1 : a > b ? 1 : 0
}

function rank(node: Node): number {
  if (node === null) return 0
  return ['boolean', 'number', 'string', 'object'].indexOf(typeof node) + 1
}
