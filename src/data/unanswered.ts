import {getDatabaseAppID} from '#/core/currentApp'
import {firstPress, nextPress} from '#/core/presses'
import {getUserID} from './signIn'
import {waitingItems} from './waitingItems'

/** The last press of a draft or value, while nobody knows how it went. */
type Unanswered = {key: string; at: number}

/** The server remembers its answers longer than this. */
const longest = 3 * 24 * 60 * 60 * 1000

const kept = waitingItems<Unanswered>('unanswered', ({key, at}) => key.includes('.') && at > Date.now() - longest)

/** Where the device has no room for them, only this run of the app knows them. */
const withoutRoom = new Map<string, Unanswered>()

/** Where a draft's press is kept, for this person and this app alone. */
export const placeOf = (draft: string) => `unanswered-${getUserID() ?? ''} ${getDatabaseAppID()} ${draft}`

/** The key of a press. It is kept until its answer comes: whoever closes the app before finds it again. */
export async function press(place: string) {
  const earlier = (await kept.findAt(place)) ?? withoutRoom.get(place)
  const unanswered = {key: earlier ? nextPress(earlier.key) : firstPress(), at: Date.now()}
  await kept.keep(place, unanswered).catch(() => withoutRoom.set(place, unanswered))
  return unanswered.key
}

export async function forget(place: string) {
  withoutRoom.delete(place)
  await kept.drop(place)
}
