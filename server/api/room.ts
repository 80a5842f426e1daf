import {type Node, nodeAt, sizeOf} from '../database/node.ts'
import type {Write} from '../database/tree.ts'

/*
 * Others load each of these whole. A few words can make much of it, or many writes after each other: so what stands there
 * in the end is measured, in characters, and not what somebody sends.
 */

type Room = [place: string[], most: number]

/** What people write without asking the server, by and by: a right to one of these is none to fill everybody's phone. */
export const ofPeople: Room[] = [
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

/** What comes of requests. */
export const ofRequests: Room[] = [
  [['scheduledEvents', '*', '*'], 500_000],
  [['apps', '*', 'notifications', 'all', '*'], 500_000],
  [['connectedAccounts', '*', '*', '*'], 500_000],
]

/** An inbox, which others fill, counts for nothing. */
const sizeAt = (root: Node, place: string[]) =>
  sizeOf(nodeAt(root, place)) - sizeOf(nodeAt(root, [...place, 'notifications']))

/** Whether these writes let no record outgrow its room. One that is too large already can still shrink. */
export const hasRoom = (rooms: Room[], writes: Pick<Write, 'keys'>[], before: Node, after: Node) =>
  writes.every(({keys}) =>
    rooms.every(([place, most]) => {
      if (keys.length < place.length || !place.every((name, at) => name === '*' || name === keys[at])) return true
      const record = keys.slice(0, place.length)
      const size = sizeAt(after, record)
      return size <= most || size <= sizeAt(before, record)
    }),
  )
