import type {User} from '../accounts.ts'
import {type Json, RefusedError} from '../records.ts'
import {type Access, notAllowed} from './access.ts'
import {splitPath} from './keys.ts'
import {nodeAt} from './node.ts'
import {fillIn} from './serverValues.ts'
import {type Tree, writeOf} from './tree.ts'

type Change = [path: string, value: Json]

/** Limits the writes at the end: each runs in a transaction of its own, while all other clients wait. */
const maxOnDisconnect = 100

/** Normalises "/a//b" to "a/b/", which is also the prefix of all paths below. */
const plain = (path: string) => splitPath(path).reduce((all, key) => `${all}${key}/`, '')

/**
 * Writes for one client: at once, or when it disconnects (`onDisconnect`). The access rules are checked again at that
 * time.
 */
export function writerFor(tree: Tree, access: Access, userNow: () => User | null) {
  /** Writes for when the client disconnects, by path. */
  const onDisconnect = new Map<string, Json>()

  /** Applies changes to a copy of the tree and checks the access rules. */
  const plan = (changes: Change[]) => {
    const now = Date.now()
    const writes = changes.map(([path, value]) => {
      const keys = splitPath(path)
      return writeOf(keys, fillIn(value, nodeAt(tree.root, keys), now))
    })
    const after = tree.with(writes)
    if (!access.mayWrite(userNow(), tree.root, after, writes, now)) throw notAllowed()
    return {writes, after}
  }

  const write = (changes: Change[]) => {
    const {writes, after} = plan(changes)
    tree.commit(writes, after)
  }

  /** Also cancels writes below that path. */
  const cancelOnDisconnect = (path: string) => {
    const top = plain(path)
    for (const at of onDisconnect.keys()) if (at.startsWith(top)) onDisconnect.delete(at)
  }

  return {
    write,
    cancelOnDisconnect,
    addOnDisconnect(changes: Change[]) {
      if (onDisconnect.size + changes.length > maxOnDisconnect) throw new RefusedError('This is too much for the end.')
      plan(changes)
      for (const [path, value] of changes) {
        cancelOnDisconnect(path)
        onDisconnect.set(plain(path), value)
      }
    },
    runOnDisconnect() {
      for (const change of onDisconnect) {
        try {
          write([change])
        } catch {
          // The client has gone, so nobody can be told that this was refused.
        }
      }
    },
  }
}
