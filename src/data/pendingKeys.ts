import {getDatabaseAppID} from '#/core/currentApp'
import {newIdempotencyKey, nextAttempt} from '#/core/idempotencyKey'
import {pendingStore} from './pendingStore'
import {getUserID} from './signIn'

/** The idempotency key of a draft's last attempt, while its outcome is unknown. */
type PendingKey = {key: string; at: number}

/** Time in ms during which a draft keeps its key. The server remembers its replies longer than this. */
const maxAge = 3 * 24 * 60 * 60 * 1000

// A valid idempotency key has the form `<id>.<attempt>`.
const store = pendingStore<PendingKey>('unanswered', ({key, at}) => key.includes('.') && at > Date.now() - maxAge)

/** Keys that couldn't be stored on the device, so they are newer than the stored ones. Lost when the program ends. */
const inMemory = new Map<string, PendingKey>()

/** Storage key of a draft, for this user and this app. `store` finds only keys that begin with "unanswered-". */
export const storageKeyOf = (draft: string) => `unanswered-${getUserID() ?? ''} ${getDatabaseAppID()} ${draft}`

/**
 * Returns the idempotency key for the next attempt. The key is stored until the response arrives, so that it survives a
 * restart of the program.
 */
export async function takeIdempotencyKey(storageKey: string) {
  const previous = inMemory.get(storageKey) ?? (await store.load(storageKey))
  const pending = {key: previous ? nextAttempt(previous.key) : newIdempotencyKey(), at: Date.now()}
  await store.save(storageKey, pending).then(
    () => inMemory.delete(storageKey),
    () => inMemory.set(storageKey, pending),
  )
  return pending.key
}

export async function releaseIdempotencyKey(storageKey: string) {
  inMemory.delete(storageKey)
  await store.remove(storageKey)
}
