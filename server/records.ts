export type Json = null | boolean | number | string | Json[] | {[key: string]: Json}

/** New values by their absolute paths; null removes. */
export type Changes = {[path: string]: Json}

/** The database as the server itself sees it: no access rules, changes reach all listeners at once. */
export type Records = {
  /** The value at an absolute path, or null. A copy-free view: never change it in place. */
  get(path: string): Json
  /** All of these changes, or none. */
  update(changes: Changes): void
  /**
   * Carries out what can't wait for anything. All that it changes is stored at once when it ends, or nothing when it
   * throws. A step in a step belongs to the outer one.
   */
  inOneStep<Result>(step: () => Result): Result
  /** A new push id: unique and ordered by time. */
  newKey(): string
}

/** What is stored at a path, as the program's own records describe it. */
export const read = <Record>(records: Records, path: string) => records.get(path) as Record | null

/** All that is stored below a path, by name. */
export const readAll = <Record>(records: Records, path: string) => (records.get(path) ?? {}) as {[name: string]: Record}

/** Thrown to refuse: the reply is {success: false, message}. What was written before is undone. */
export class Refusal extends Error {}
