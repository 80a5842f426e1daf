import {createHash} from 'node:crypto'
import {Branch, type Node} from './node.ts'

/** The client sends this hash of what it saw with a transaction; the write counts only if it still fits. */
export function hashOf(node: Node): string {
  if (node === null) return ''
  return createHash('sha1').update(canonicalText(node)).digest('base64')
}

function canonicalText(node: Exclude<Node, null>): string {
  if (node instanceof Branch) return [...node.entries()].map(([key, child]) => `:${key}:${hashOf(child)}`).join('')
  if (typeof node !== 'number') return `${typeof node}:${node}`
  const bytes = Buffer.alloc(8)
  bytes.writeDoubleBE(node)
  return `number:${bytes.toString('hex')}`
}
