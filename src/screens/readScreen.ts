import type {Listener} from '#/core/listening'
import {GoneError} from '#/core/outcomes'
import {Database} from '#/services/Database'

/**
 * Loads the content of a screen. Throws if the screen was deleted, since a home screen that stayed open may still have
 * its tile.
 */
export async function readScreen<Content>(navName: string) {
  const stored = await Database.getPortalContentNew<Content>(navName)
  if (!stored && navName && !(await Database.getPortalMetadata(navName))) {
    throw new GoneError("This screen doesn't exist any more.")
  }
  return stored
}

/**
 * Wraps a listener for a screen's live data. If the data is refused because the screen was deleted, the error says so.
 */
export const screenListener = <Value>(navName: string, show: Listener<Value>): Listener<Value> =>
  Object.assign((value: Value) => show(value), {
    refused: (failure: Error) => void readScreen(navName).then(() => show.refused?.(failure), show.refused),
  })
