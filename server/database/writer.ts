import type {User} from '../accounts.ts'
import {type Json, RefusedError} from '../records.ts'
import {type Access, notAllowed} from './access.ts'
import {splitPath} from './keys.ts'
import {nodeAt} from './node.ts'
import {resolveServerValues} from './serverValues.ts'
import {type Tree, writeOf} from './tree.ts'

type Change = [path: string, value: Json]

/** Maximum number of `onDisconnect` writes per client. Each has its own transaction, while all other clients wait. */
const maxOnDisconnect = 100

/** Normalises "/a//b" to "a/b/". The normalised paths of all records below "a/b" begin with this text. */
const normalizePath = (path: string) => splitPath(path).reduce((all, key) => `${all}${key}/`, '')

/**
 * Carries out the writes of one client, either immediately or when the client disconnects (`onDisconnect`). The access
 * rules are checked twice for an `onDisconnect` write: when the client requests it, and when it is carried out.
 */
export function writerFor(tree: Tree, access: Access, currentUser: () => User | null) {
  /** Writes for when the client disconnects, by path. */
  const onDisconnect = new Map<string, Json>()

  /** Applies changes to a copy of the tree and checks the access rules. */
  const checkedWrites = (changes: Change[]) => {
    const now = Date.now()
    const writes = changes.map(([path, value]) => {
      const keys = splitPath(path)
      return writeOf(keys, resolveServerValues(value, nodeAt(tree.root, keys), now))
    })
    const after = tree.with(writes)
    if (!access.mayWrite(currentUser(), tree.root, after, writes, now)) throw notAllowed()
    return {writes, after}
  }

  const write = (changes: Change[]) => {
    const {writes, after} = checkedWrites(changes)
    tree.commit(writes, after)
  }

  /** Cancels the `onDisconnect` writes to this path and to all paths below it. */
  const cancelOnDisconnect = (path: string) => {
    const parentPath = normalizePath(path)
    for (const planned of onDisconnect.keys()) if (planned.startsWith(parentPath)) onDisconnect.delete(planned)
  }

  return {
    write,
    cancelOnDisconnect,
    addOnDisconnect(changes: Change[]) {
      if (onDisconnect.size + changes.length > maxOnDisconnect)
        throw new RefusedError('These are too many writes for onDisconnect.')
      checkedWrites(changes)
      for (const [path, value] of changes) {
        cancelOnDisconnect(path)
        onDisconnect.set(normalizePath(path), value)
      }
    },
    runOnDisconnect() {
      for (const change of onDisconnect) {
        try {
          write([change])
        } catch {
          // Refused by now. The client is gone, so it can't be told.
        }
      }
    },
  }
}
