import {localStorageGetItemAsync, localStorageSetItemAsync} from '#/device/localStorage'
import {listenToReads, readAhead} from './records'
import {getUserID} from './signIn'

// A start reads one thing after the other, and each waits for the one before. So the device remembers which places the
// last start read, never what was there, and the next start asks for all of them at once.

type Start = {uid?: string; places: string[]}

const places = new Set<string>()

/** Notes what is read from now on, until the home screen stands. */
export function noteStartReads() {
  places.clear()
  listenToReads(path => places.add(`${path.split('/').filter(Boolean).join('/')}/`))
}

/** The home screen stands. */
export function keepStartReads() {
  listenToReads()
  if (places.size === 0) return
  // Whoever reads a place has all below it.
  const all = [...places]
  const tops = all.filter(place => !all.some(other => place !== other && place.startsWith(other)))
  const start: Start = {uid: getUserID(), places: tops}
  places.clear()
  localStorageSetItemAsync('startReads', JSON.stringify(start)).catch(() => {})
}

export async function repeatStartReads() {
  const last: Start = JSON.parse((await localStorageGetItemAsync('startReads')) || '{"places": []}')
  if (last.uid === getUserID()) readAhead(last.places)
}
