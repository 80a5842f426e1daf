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
