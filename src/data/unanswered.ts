import {getDatabaseAppID} from '#/core/currentApp'
import {firstPress, nextPress} from '#/core/presses'
import {getUserID} from './signIn'
import {waitingItems} from './waitingItems'

/** The idempotency key of a draft's last attempt, while its outcome is unknown. */
type Unanswered = {key: string; at: number}

/** The server remembers its replies longer than this. */
const longest = 3 * 24 * 60 * 60 * 1000

const kept = waitingItems<Unanswered>('unanswered', ({key, at}) => key.includes('.') && at > Date.now() - longest)

/** Keys that couldn't be stored on the device. They are lost when the app ends. */
const withoutRoom = new Map<string, Unanswered>()

/** Storage key of a draft, for this user and this app. */
export const placeOf = (draft: string) => `unanswered-${getUserID() ?? ''} ${getDatabaseAppID()} ${draft}`

/**
 * The idempotency key for the next attempt. It is stored until the response arrives, so that it survives a restart of
 * the app.
 */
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
