import {Branch, type Node} from '../database/node.ts'

/**
 * Thrown if a rule doesn't fit the types of the values. The rule then allows nothing. This is a single object, since
 * creating an error each time would be slow.
 */
export const mismatch = new Error('This rule does not fit these values.')

/** The value at a path, before or after a write, as rules see it. */
export class Snapshot {
  readonly node: Node
  readonly #parent: Snapshot | null

  constructor(node: Node, above: Snapshot | null = null) {
    this.node = node
    this.#parent = above
  }

  /** The child with that key. */
  at(key: string): Snapshot {
    return new Snapshot(this.node instanceof Branch ? this.node.get(key) : null, this)
  }

  /** The descendant at that relative path. */
  child(path: string): Snapshot {
    const keys = path.split('/').filter(key => key !== '')
    // An empty path names no child, and must not lead to this value itself.
    if (keys.length === 0) return new Snapshot(null, this)
    return keys.reduce((place: Snapshot, key) => place.at(key), this)
  }

  parent(): Snapshot {
    if (!this.#parent) throw mismatch
    return this.#parent
  }

  has(path: string): boolean {
    return this.child(path).node !== null
  }
}
