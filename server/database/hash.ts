import {createHash} from 'node:crypto'
import {Branch, type Node} from './node.ts'

/** Cache of hashes. Nodes never change, so each is hashed only once. */
const hashes = new WeakMap<Branch, string>()

/**
 * The hash of a value, as the database client calculates it. For a transaction, the client sends the hash of the value
 * that it has read. The server accepts the write only if the stored value still has this hash.
 */
export function hashOf(node: Node): string {
  if (node === null) return ''
  const cached = node instanceof Branch && hashes.get(node)
  if (cached) return cached
  const hash = createHash('sha1').update(canonicalText(node)).digest('base64')
  if (node instanceof Branch) hashes.set(node, hash)
  return hash
}

function canonicalText(node: Exclude<Node, null>): string {
  if (node instanceof Branch) return [...node.entries()].map(([key, child]) => `:${key}:${hashOf(child)}`).join('')
  if (typeof node !== 'number') return `${typeof node}:${node}`
  const bytes = Buffer.alloc(8)
  bytes.writeDoubleBE(node)
  return `number:${bytes.toString('hex')}`
}
