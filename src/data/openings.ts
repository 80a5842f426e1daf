import {getDatabaseAppID} from '#/core/currentApp'
import {endOpening} from '#/core/openings'
import {localStorageGetItemAsync, localStorageSetItemAsync} from '#/device/localStorage'
import {readAhead} from './records'
import {getUserID} from './signIn'

// What opens reads one thing after the other, and each waits for the one before. So the device remembers which places an
// opening has read, never what was there, and the next time all of them are asked for at once.

/** The last opening, and the one before: what only one of them read was about something else. */
type Openings = [last: string[], before?: string[]]

const keyOf = (name: string) => `reads-${name}`

async function recall(name: string): Promise<Openings> {
  return JSON.parse((await localStorageGetItemAsync(keyOf(name))) || '[[]]')
}

// Places are kept without the names of apps and people: they serve in each app, and whoever is signed in.

const general = (place: string) =>
  `${place}/`.replace(/\/+/g, '/').replace(`/${getDatabaseAppID()}/`, '/*app/').replace(`/${getUserID()}/`, '/*me/')

/** The next person on a shared device must not find there who wrote to whom, or who is in which app. */
const isPersonal = (place: string) => /^\/apps\/(?!\*app\/)|[A-Za-z\d]{28}/.test(place)

export async function repeatOpening(name: string, appID = getDatabaseAppID()) {
  const [last, before = last] = await recall(name)
  const places = last.filter(place => before.includes(place))
  readAhead(places.map(place => place.replace('/*app/', `/${appID}/`).replace('/*me/', `/${getUserID()}/`)))
}

export async function rememberOpening(name: string) {
  const all = endOpening(name)
    .map(general)
    .filter(place => !isPersonal(place))
  if (all.length === 0) return
  // Whoever reads a place has all below it.
  const places = all.filter(place => !all.some(other => place !== other && place.startsWith(other)))
  const [before] = await recall(name)
  const openings: Openings = before.length > 0 ? [places, before] : [places]
  await localStorageSetItemAsync(keyOf(name), JSON.stringify(openings))
}
