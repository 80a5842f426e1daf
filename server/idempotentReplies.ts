import {createHash} from 'node:crypto'
import type {Tree} from './database/tree.ts'
import {json, type Reply} from './http.ts'

export type KeyedRequest = {
  caller: string | null
  endpoint: string
  /**
   * The idempotency key, chosen by the caller: "<id>.<attempt>". The attempt counts how often the user has submitted
   * this operation. The keys of requests that set a value end in ".last".
   */
  key: string
  body: object
}

/** `press` is the attempt, and `asked` the hash of the request. */
type StoredReply = {at: string; press: string; asked: string; status: number; text: string}

const maxAge = 7 * 24 * 60 * 60 * 1000
/**
 * If users submit the same request again within this time, they are probably just not sure that it arrived. Later, they
 * may want it carried out a second time.
 */
const retryWindow = 10 * 60 * 1000
/**
 * The maximum size of all stored replies to one caller, in characters. All visitors together count as one caller.
 * Without this limit, anybody could fill the memory with new keys.
 */
const maxStored = 10_000_000
/** Estimated size of a stored reply without its text, in characters. */
const overhead = 300

const hash = (value: unknown[]) => createHash('sha256').update(JSON.stringify(value)).digest('base64url')

/**
 * Carries out requests with an idempotency key only once. A repeated request gets the stored reply. If the user has
 * changed the request meanwhile, the reply says that the earlier version was carried out.
 */
export class IdempotentReplies {
  readonly #records: Tree
  /** The size of each reply stored since the server started, by caller and record key. The oldest come first. */
  readonly #sizes = new Map<string | null, Map<string, number>>()

  constructor(records: Tree) {
    this.#records = records
    const all = (records.get('answers') ?? {}) as Record<string, StoredReply>
    const before = new Date(Date.now() - maxAge).toISOString()
    const oldKeys = Object.keys(all).filter(recordKey => (all[recordKey]?.at ?? '') < before)
    if (oldKeys.length > 0) records.update(Object.fromEntries(oldKeys.map(key => [`answers/${key}`, null])))
  }

  /**
   * Returns the stored reply, or carries out the request with `run` and stores its reply. The reply and the changes of
   * the request are stored in one transaction: if the server crashes, both are stored or neither.
   *
   * If the request has to wait for something, `run` returns a promise, and has changed nothing yet. Then `once` returns
   * this promise. After it has resolved, call `once` again, with a `run` that makes the changes.
   */
  once<Result extends Reply | Promise<unknown>>(
    {caller, endpoint, key, body}: KeyedRequest,
    run: () => Result,
  ): Reply | Result {
    const [id, attempt = '', kind] = key.split('.')
    const recordKey = hash([caller, id])
    const requestHash = hash([endpoint, body])
    const stored = this.#records.get(`answers/${recordKey}`) as StoredReply | null
    const earlierReply =
      stored && replyFromStored(stored, {attempt, requestHash, setsValue: kind === 'last', isVisitor: caller === null})
    if (earlierReply) return earlierReply
    return this.#records.transaction(() => {
      const reply = run()
      if (reply instanceof Promise) return reply
      const {status = 200, body: text} = reply
      this.#store(caller, recordKey, {
        at: new Date().toISOString(),
        press: attempt,
        asked: requestHash,
        status,
        text: String(text),
      })
      return reply
    })
  }

  /** Stores a reply. Removes the caller's oldest ones if they take too much space. */
  #store(caller: string | null, recordKey: string, reply: StoredReply): void {
    const sizes = this.#sizes.get(caller) ?? new Map<string, number>()
    this.#sizes.set(caller, sizes)
    sizes.delete(recordKey)
    sizes.set(recordKey, reply.text.length + overhead)
    const changes: Record<string, StoredReply | null> = {[`answers/${recordKey}`]: reply}
    let sum = sizes.values().reduce((all, size) => all + size, 0)
    for (const [oldRecordKey, size] of sizes) {
      if (sum <= maxStored) break
      sum -= size
      sizes.delete(oldRecordKey)
      changes[`answers/${oldRecordKey}`] = null
    }
    this.#records.update(changes)
  }
}

type Attempt = {attempt: string; requestHash: string; setsValue: boolean; isVisitor: boolean}

/**
 * The reply to a request if the server has already replied to this attempt, or to another attempt at the same operation
 * (`stored`). Null if the request has to be carried out, too.
 */
function replyFromStored(stored: StoredReply, {attempt, requestHash, setsValue, isVisitor}: Attempt): Reply | null {
  const storedReply = {...json(null, stored.status), body: stored.text}
  const isSame = stored.asked === requestHash
  // The stored attempt may be a later one: another tab may have completed the request that this tab is still retrying.
  if (isSame && Number(attempt) <= Number(stored.press)) return storedReply
  if (Number(attempt) < Number(stored.press)) return json({success: false, message: overtakenText}, 409)
  const storedBody = JSON.parse(stored.text)
  // A refused attempt has changed nothing, so a later one replaces it: with another card, or with an edited text.
  if (setsValue || storedBody?.success === false) return null
  // If a visitor repeats a request, it counts as a retry without a time limit. The request may have created an app, and
  // only the first reply contains the app's id and the secret that makes the app theirs.
  const isProbablyRetry = isVisitor || stored.at > new Date(Date.now() - retryWindow).toISOString()
  if (isSame && isProbablyRetry) return storedReply
  return json(
    {...storedBody, success: false, message: earlierDoneText, isEarlierDone: true, press: Number(stored.press)},
    409,
  )
}

const earlierDoneText = 'What you sent before did arrive, so this was not sent. Send it again if you want this too.'

const overtakenText = 'This was changed or taken back meanwhile, so it was not sent.'
