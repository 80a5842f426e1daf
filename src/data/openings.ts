import {localStorageGetItemAsync, localStorageSetItemAsync} from '#/device/localStorage'
import {listenToReads, readAhead} from './records'
import {getUserID} from './signIn'

// What opens reads one thing after the other, and each waits for the one before. So the device remembers which places an
// opening has read, never what was there, and the next time all of them are asked for at once.

type Opening = {uid?: string; places: string[]}

const noted = new Map<string, Set<string>>()
const keyOf = (name: string) => `reads-${name}`

listenToReads(path => {
  const place = `${path.split('/').filter(Boolean).join('/')}/`
  for (const places of noted.values()) places.add(place)
})

/** Something of this name begins to open. */
export const noteReads = (name: string) => void noted.set(name, new Set())

/** It stands. */
export function keepReads(name: string) {
  const all = [...(noted.get(name) ?? [])]
  noted.delete(name)
  if (all.length === 0) return
  // Whoever reads a place has all below it.
  const places = all.filter(place => !all.some(other => place !== other && place.startsWith(other)))
  const opening: Opening = {uid: getUserID(), places}
  localStorageSetItemAsync(keyOf(name), JSON.stringify(opening)).catch(() => {})
}

export async function repeatReads(name: string) {
  const kept = await localStorageGetItemAsync(keyOf(name))
  const {uid, places}: Opening = JSON.parse(kept || '{"places": []}')
  if (uid === getUserID()) readAhead(places)
}

/** A screen of the app opens. By the end of some seconds it stands. */
export function noteOpening(navName: string) {
  const name = `screen-${navName}`
  repeatReads(name).catch(() => {})
  noteReads(name)
  setTimeout(() => keepReads(name), 3000)
}
