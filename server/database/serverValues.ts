import {type Json, RefusedError} from '../records.ts'
import {Branch, type Node} from './node.ts'

/** Replaces placeholders for values that only the server knows: its time, and increments of the stored number. */
export function fillIn(value: Json, present: Node, now: number): Json {
  if (typeof value !== 'object' || value === null) return value
  const asked = Array.isArray(value) ? undefined : value['.sv']
  if (asked === 'timestamp') return now
  if (typeof asked === 'object' && asked !== null && 'increment' in asked && typeof asked.increment === 'number') {
    return (typeof present === 'number' ? present : 0) + asked.increment
  }
  if (asked !== undefined) throw new RefusedError('This server value is not known.')
  const fill = ([key, child]: [string, Json]): [string, Json] => [
    key,
    fillIn(child, present instanceof Branch ? present.get(key) : null, now),
  ]
  return Object.fromEntries(Object.entries(value).map(fill))
}
