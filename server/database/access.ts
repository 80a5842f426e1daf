import type {User} from '../accounts.ts'
import type {Node} from './node.ts'
import type {Query} from './queries.ts'
import type {Write} from './tree.ts'

/** Decides what database clients may read and write. */
export type Access = {
  mayRead(user: User | null, root: Node, keys: string[], query: Query | null): boolean
  mayWrite(user: User | null, before: Node, after: Node, writes: Write[], now: number): boolean
  /** Whether the children of the path `keys` are indexed for the order of this query. */
  hasIndex(keys: string[], query: Query): boolean
}

/** A refusal with a status that the database client knows. */
export class DatabaseError extends Error {
  readonly status: string

  constructor(status: string, message: string) {
    super(message)
    this.status = status
  }
}

export const notAllowed = () => new DatabaseError('permission_denied', 'Permission denied')
