export type Json = null | boolean | number | string | Json[] | {[key: string]: Json}

/** New values by their absolute paths. Null removes a value. */
export type Changes = {[path: string]: Json}

/** The database without access rules, for the server's own code. Listeners are notified of all changes. */
export type Records = {
  /** The value at an absolute path, or null. The result is shared and frozen: never modify it. */
  get(path: string): Json
  /** Applies all of these changes, or none. */
  update(changes: Changes): void
  /**
   * Runs a synchronous transaction: everything that `step` changes is stored when it ends, or nothing if it throws. A
   * nested transaction is a part of the outer one.
   */
  transaction<Result>(step: () => Result): Result
  /** A new push id: unique and ordered by time. */
  newKey(): string
}

/**
 * Reads the value at a path as this type. Nothing checks the type here: a value that clients write may have another
 * type, unless an access rule validates it.
 */
export const read = <Value>(records: Records, path: string) => records.get(path) as Value | null

/** Reads all children of a path, by key. */
export const readAll = <Value>(records: Records, path: string) => (records.get(path) ?? {}) as {[name: string]: Value}

/**
 * Thrown to refuse a request. The cloud API replies {success: false, message}, and everything that the request has
 * written is undone.
 */
export class RefusedError extends Error {}
