import {getDatabaseAppID} from '#/core/currentApp'
import {firstPress, nextPress} from '#/core/presses'
import {getUserID} from './signIn'
import {waitingItems} from './waitingItems'

/** The last press of a draft or value, while nobody knows how it went. */
type Unanswered = {key: string; at: number}

const start = 'unanswered-'
const kept = waitingItems<Unanswered>('unanswered', ({key, at}) => key.includes('.') && at)

/** The server remembers its answers longer than this. */
const longest = 3 * 24 * 60 * 60 * 1000

/** Where the device has no room for them, only this run of the app knows them. */
const withoutRoom = new Map<string, Unanswered>()

/** Looked up anew each time: another tab may have pressed meanwhile. */
async function earlierPress(place: string) {
  let earlier = withoutRoom.get(place)
  for (const [other, unanswered] of await kept.find(start)) {
    if (unanswered.at < Date.now() - longest) void kept.drop(other)
    else if (other === place) earlier = unanswered
  }
  return earlier
}

/** Where a draft's press is kept, for this person and this app alone. */
export const placeOf = (draft: string) => `${start}${getUserID() ?? ''} ${getDatabaseAppID()} ${draft}`

/** The key of a press. It is kept until its answer comes: whoever closes the app before finds it again. */
export async function press(place: string) {
  const earlier = await earlierPress(place)
  const key = earlier ? nextPress(earlier.key) : firstPress()
  const unanswered = {key, at: Date.now()}
  await kept.keep(place, unanswered).catch(() => withoutRoom.set(place, unanswered))
  return key
}

export async function forget(place: string) {
  withoutRoom.delete(place)
  await kept.drop(place)
}
