import type {User} from '../accounts.ts'
import {type Json, Refusal} from '../records.ts'
import {type Access, notAllowed} from './access.ts'
import {splitPath} from './keys.ts'
import {nodeAt} from './node.ts'
import {Places} from './places.ts'
import {fillIn} from './serverValues.ts'
import {type Tree, writeOf} from './tree.ts'

type Change = [path: string, value: Json]

/** Each is written in a step of its own, while all others wait. */
const mostFarewells = 100

/** Writes what one client asks for, now or once it has gone, as far as its user may do that by then. */
export function writerFor(tree: Tree, access: Access, userNow: () => User | null) {
  /** What is to be written at the end. */
  const farewell = new Places<Change>()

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

  return {
    write,
    addFarewell(changes: Change[]) {
      if ([...farewell.all()].length + changes.length > mostFarewells)
        throw new Refusal('This is too much for the end.')
      plan(changes)
      for (const change of changes) farewell.set(splitPath(change[0]), change)
    },
    /** Also of what is to be written below that path. */
    cancelFarewell: (path: string) => farewell.set(splitPath(path), undefined),
    sayFarewell() {
      for (const change of farewell.all()) {
        try {
          write([change])
        } catch {
          // Nobody is left to be told that it was refused.
        }
      }
    },
  }
}
