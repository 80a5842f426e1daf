import {createHash} from 'node:crypto'
import {Branch, type Node} from './node.ts'

/** Cache. Nodes never change, so each is hashed only once. */
const known = new WeakMap<Branch, string>()

/**
 * With a transaction, the client sends this hash of the value it has read. The write is accepted only if the hash still
 * matches.
 */
export function hashOf(node: Node): string {
  if (node === null) return ''
  const before = node instanceof Branch && known.get(node)
  if (before) return before
  const hash = createHash('sha1').update(canonicalText(node)).digest('base64')
  if (node instanceof Branch) known.set(node, hash)
  return hash
}

function canonicalText(node: Exclude<Node, null>): string {
  if (node instanceof Branch) return [...node.entries()].map(([key, child]) => `:${key}:${hashOf(child)}`).join('')
  if (typeof node !== 'number') return `${typeof node}:${node}`
  const bytes = Buffer.alloc(8)
  bytes.writeDoubleBE(node)
  return `number:${bytes.toString('hex')}`
}
