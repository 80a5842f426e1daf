import type {Listener} from '#/core/listening'
import {Gone} from '#/core/outcomes'
import {Database} from '#/services/Database'

/** What a screen is stored with. A home screen that stayed open may still have the tile of one that was deleted. */
export async function readScreen<Content>(navName: string) {
  const stored = await Database.getPortalContentNew<Content>(navName)
  if (!stored && navName && !(await Database.getPortalMetadata(navName))) {
    throw new Gone("This screen doesn't exist any more.")
  }
  return stored
}

/** Hears live data of a screen. When it ends because somebody has deleted that screen, this is what people read. */
export const heardOn = <Value>(navName: string, show: Listener<Value>): Listener<Value> =>
  Object.assign((value: Value) => show(value), {
    refused: (failure: Error) => void readScreen(navName).then(() => show.refused?.(failure), show.refused),
  })
