import {type Json, RefusedError} from '../records.ts'
import {Branch, type Node} from './node.ts'

/**
 * Replaces the placeholders in a value that a client writes, such as {".sv": "timestamp"}. They stand for values that
 * only the server knows: its time, or the stored number plus an increment.
 */
export function resolveServerValues(value: Json, stored: Node, now: number): Json {
  if (typeof value !== 'object' || value === null) return value
  const placeholder = Array.isArray(value) ? undefined : value['.sv']
  if (placeholder === 'timestamp') return now
  if (
    typeof placeholder === 'object' &&
    placeholder !== null &&
    'increment' in placeholder &&
    typeof placeholder.increment === 'number'
  ) {
    return (typeof stored === 'number' ? stored : 0) + placeholder.increment
  }
  if (placeholder !== undefined) throw new RefusedError('This server value is not known.')
  const resolveChild = ([key, child]: [string, Json]): [string, Json] => [
    key,
    resolveServerValues(child, stored instanceof Branch ? stored.get(key) : null, now),
  ]
  return Object.fromEntries(Object.entries(value).map(resolveChild))
}
