import {Branch, type Node} from '../database/node.ts'

/**
 * Thrown if a rule doesn't fit the types of the values: the rule then grants nothing. A single object, since creating
 * errors is slow.
 */
export const mismatch = new Error('This rule does not fit these values.')

/** A path in the tree, before or after a write. */
export class Snapshot {
  readonly node: Node
  readonly #above: Snapshot | null

  constructor(node: Node, above: Snapshot | null = null) {
    this.node = node
    this.#above = above
  }

  /** The child with that key. */
  at(key: string): Snapshot {
    return new Snapshot(this.node instanceof Branch ? this.node.get(key) : null, this)
  }

  /** The descendant at that relative path. */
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
