import {type Node, nodeAt, sizeOf} from '../database/node.ts'
import type {Write} from '../database/tree.ts'

/*
 * Size limits, in characters, for records that other people load as a whole. They limit the stored record and not the
 * request, since one short request can create much data, and so can many requests together.
 */

type SizeLimit = [path: string[], max: number]

/**
 * For records that clients write directly to the database. Somebody who may edit such a record must not be able to fill
 * up everybody's phone.
 */
export const clientWriteLimits: SizeLimit[] = [
  [['apps', '*', 'users', '*', 'groups'], 20_000],
  [['apps', '*', 'users', '*'], 500_000],
  [['apps', '*', 'content', 'globalConfig'], 200_000],
  [['apps', '*', 'content', 'bannerMessage'], 100_000],
  [['apps', '*', 'content', 'defaultPortals'], 200_000],
  [['apps', '*', 'content', 'allPortals', 'metadata', '*'], 50_000],
  [['apps', '*', 'content', 'allPortals', 'content', '*'], 1_000_000],
  [['apps', '*', 'userAccountConfig'], 500_000],
  [['apps', '*', 'userGroups'], 500_000],
]

/** For records that API requests write. */
export const endpointWriteLimits: SizeLimit[] = [
  [['scheduledEvents', '*', '*'], 500_000],
  [['apps', '*', 'notifications', 'all', '*'], 500_000],
  [['connectedAccounts', '*', '*', '*'], 500_000],
]

/** The size of a record. A member's inbox doesn't count, since other people fill it. */
const sizeAt = (root: Node, path: string[]) =>
  sizeOf(nodeAt(root, path)) - sizeOf(nodeAt(root, [...path, 'notifications']))

/** Whether all written records are within their limits. A record that is too large already may still shrink. */
export const isWithinSizeLimits = (limits: SizeLimit[], writes: Pick<Write, 'keys'>[], before: Node, after: Node) =>
  writes.every(({keys}) =>
    limits.every(([pattern, max]) => {
      if (keys.length < pattern.length || !pattern.every((name, index) => name === '*' || name === keys[index]))
        return true
      const path = keys.slice(0, pattern.length)
      const size = sizeAt(after, path)
      return size <= max || size <= sizeAt(before, path)
    }),
  )
