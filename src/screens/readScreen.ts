import type {Listener} from '#/core/listening'
import {NonRetryableError} from '#/core/outcomes'
import {Database} from '#/services/Database'

/**
 * Loads the content of a screen. Throws if the screen has been deleted, since home screens that are already open may
 * still show its tile.
 */
export async function readScreen<Content>(navName: string) {
  // "New" stands for the current database layout. `getPortalContent` reads the older one.
  const stored = await Database.getPortalContentNew<Content>(navName)
  if (!stored && navName && !(await Database.getPortalMetadata(navName))) {
    throw new NonRetryableError("This screen doesn't exist any more.")
  }
  return stored
}

/**
 * Wraps a listener for the live data of a screen. If access is refused because the screen has been deleted, the error
 * says so.
 */
export const withDeletedScreenError = <Value>(navName: string, listener: Listener<Value>): Listener<Value> =>
  Object.assign((value: Value) => listener(value), {
    refused: (failure: Error) => void readScreen(navName).then(() => listener.refused?.(failure), listener.refused),
  })
