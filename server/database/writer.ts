import type {User} from '../accounts.ts'
import {type Json, Refusal} from '../records.ts'
import {type Access, notAllowed} from './access.ts'
import {splitPath} from './keys.ts'
import {nodeAt} from './node.ts'
import {fillIn} from './serverValues.ts'
import {type Tree, writeOf} from './tree.ts'

type Change = [path: string, value: Json]

/** Each is written in a step of its own, while all others wait. */
const mostFarewells = 100

/** "/a//b" as "a/b/": so begins all that lies below, too. */
const plain = (path: string) => splitPath(path).reduce((all, key) => `${all}${key}/`, '')

/** Writes what one client asks for, now or once it has gone, as far as its user may do that by then. */
export function writerFor(tree: Tree, access: Access, userNow: () => User | null) {
  /** What is to be written at the end, by path. */
  const farewell = new Map<string, Json>()

  /** What these changes would make of the tree. */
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

  /** Also of what is to be written below that path. */
  const cancelFarewell = (path: string) => {
    const top = plain(path)
    for (const at of farewell.keys()) if (at.startsWith(top)) farewell.delete(at)
  }

  return {
    write,
    cancelFarewell,
    addFarewell(changes: Change[]) {
      if (farewell.size + changes.length > mostFarewells) throw new Refusal('This is too much for the end.')
      plan(changes)
      for (const [path, value] of changes) {
        cancelFarewell(path)
        farewell.set(plain(path), value)
      }
    },
    sayFarewell() {
      for (const change of farewell) {
        try {
          write([change])
        } catch {
          // Nobody is left to be told that it was refused.
        }
      }
    },
  }
}
