import {getDatabaseAppID} from '#/core/currentApp'
import {endNotingReads} from '#/core/notedReads'
import {recalled} from '#/core/recalled'
import {localStorageGetItemAsync, localStorageSetItemAsync} from '#/device/localStorage'
import {readAhead} from './records'
import {getUserID} from './signIn'

// When a screen opens, many of its reads wait for an earlier one. So the device remembers which places it has read, never
// what was there, and the next time all of them are asked for at once.

/** What the screen read the last time, and the time before. Places that are in one of them alone aren't always needed. */
type Reads = [last: string[], before?: string[]]

const keyOf = (name: string) => `reads-${name}`

const recall = async (name: string) =>
  recalled<Reads>(await localStorageGetItemAsync(keyOf(name)), ([last, before = last]) =>
    [last, before].every(Array.isArray),
  ) ?? [[]]

/** Without the ids of the app and the person: the same screen reads these places in every app, and for everybody. */
const general = (place: string) =>
  `${place}/`.replace(/\/+/g, '/').replace(`/${getDatabaseAppID()}/`, '/*app/').replace(`/${getUserID()}/`, '/*me/')

/** The next person on a shared device must not find there who wrote to whom, or who is in which app. */
const isPersonal = (place: string) => /^\/apps\/(?!\*app\/)|[A-Za-z\d]{28}/.test(place)

/** Asks for all that was read under this name both of the last times. */
export async function repeatReads(name: string, appID = getDatabaseAppID()) {
  const [last, before = last] = await recall(name)
  const places = last.filter(place => before.includes(place))
  readAhead(places.map(place => place.replace('/*app/', `/${appID}/`).replace('/*me/', `/${getUserID()}/`)))
}

/** Ends what `beginNotingReads` has begun, and keeps it for the next time. */
export async function rememberReads(name: string) {
  const all = endNotingReads(name)
    .map(general)
    .filter(place => !isPersonal(place))
  if (all.length === 0) return
  // To read a place is to read all below it.
  const places = all.filter(place => !all.some(other => place !== other && place.startsWith(other)))
  const [before] = await recall(name)
  const reads: Reads = before.length > 0 ? [places, before] : [places]
  await localStorageSetItemAsync(keyOf(name), JSON.stringify(reads))
}
