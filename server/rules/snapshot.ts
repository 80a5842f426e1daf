import {Branch, type Node} from '../database/node.ts'

/** Thrown when a rule can't be applied to the values it meets: it then grants nothing. One object, as making it is slow. */
export const mismatch = new Error('This rule does not fit these values.')

/** A place in the tree, before or after a write. */
export class Snapshot {
  readonly node: Node
  readonly #above: Snapshot | null

  constructor(node: Node, above: Snapshot | null = null) {
    this.node = node
    this.#above = above
  }

  /** The child of that name. */
  at(key: string): Snapshot {
    return new Snapshot(this.node instanceof Branch ? this.node.get(key) : null, this)
  }

  /** Whatever lies at that path below. */
  child(path: string): Snapshot {
    const keys = path.split('/').filter(key => key !== '')
    if (keys.length === 0) return new Snapshot(null, this)
    return keys.reduce((place: Snapshot, key) => place.at(key), this)
  }

  parent(): Snapshot {
    if (!this.#above) throw mismatch
    return this.#above
  }

  has(path: string): boolean {
    return this.child(path).node !== null
  }
}
