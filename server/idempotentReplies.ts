import {createHash} from 'node:crypto'
import type {Tree} from './database/tree.ts'
import {json, type Reply} from './http.ts'

export type KeyedRequest = {
  caller: string | null
  endpoint: string
  /**
   * The idempotency key, chosen by the caller: "<id>.<attempt>". The attempt counts how often the user has submitted
   * this operation. Requests that set a value end in ".last".
   */
  key: string
  body: object
}

type StoredReply = {at: string; press: string; asked: string; status: number; text: string}

const maxAge = 7 * 24 * 60 * 60 * 1000
/**
 * For this long, the same request again only means that the user doubts that it arrived. Later they may want it a
 * second time.
 */
const longestDoubt = 10 * 60 * 1000
/**
 * Limits the stored replies per caller, and for all visitors together. Otherwise anybody could fill the memory with new
 * keys.
 */
const maxStored = 10_000_000
/** Estimated size of a stored reply besides its text. */
const overhead = 300

const hash = (value: unknown[]) => createHash('sha256').update(JSON.stringify(value)).digest('base64url')

/**
 * Carries out requests with an idempotency key only once. A repeated request gets the stored reply, or is told that
 * something else was done.
 */
export class IdempotentReplies {
  readonly #records: Tree
  /** The size of each reply since the start, by caller and path. The oldest come first. */
  readonly #sizes = new Map<string | null, Map<string, number>>()

  constructor(records: Tree) {
    this.#records = records
    const all = (records.get('answers') ?? {}) as Record<string, StoredReply>
    const before = new Date(Date.now() - maxAge).toISOString()
    const old = Object.keys(all).filter(recordKey => (all[recordKey]?.at ?? '') < before)
    if (old.length > 0) records.update(Object.fromEntries(old.map(recordKey => [`answers/${recordKey}`, null])))
  }

  /**
   * Stores the reply in the same transaction as its effects: if the server dies, both are there or neither. If `run`
   * returns a promise, nothing has been changed yet, and the caller comes back here once it has settled.
   */
  once<Result extends Reply | Promise<unknown>>(
    {caller, endpoint, key, body}: KeyedRequest,
    run: () => Result,
  ): Reply | Result {
    const [id, press = '', kind] = key.split('.')
    const recordKey = hash([caller, id])
    const asked = hash([endpoint, body])
    const stored = this.#records.get(`answers/${recordKey}`) as StoredReply | null
    const known = stored && knownReply(stored, {press, asked, setsValue: kind === 'last', isVisitor: caller === null})
    if (known) return known
    return this.#records.transaction(() => {
      const reply = run()
      if (reply instanceof Promise) return reply
      const {status = 200, body: text} = reply
      this.#keep(caller, recordKey, {at: new Date().toISOString(), press, asked, status, text: String(text)})
      return reply
    })
  }

  /** Stores a reply. Removes the caller's oldest ones if they take too much space. */
  #keep(caller: string | null, recordKey: string, answer: StoredReply): void {
    const sizes = this.#sizes.get(caller) ?? new Map<string, number>()
    this.#sizes.set(caller, sizes)
    sizes.delete(recordKey)
    sizes.set(recordKey, answer.text.length + overhead)
    const changes: Record<string, StoredReply | null> = {[`answers/${recordKey}`]: answer}
    let sum = sizes.values().reduce((all, size) => all + size, 0)
    for (const [old, size] of sizes) {
      if (sum <= maxStored) break
      sum -= size
      sizes.delete(old)
      changes[`answers/${old}`] = null
    }
    this.#records.update(changes)
  }
}

type Attempt = Pick<StoredReply, 'press' | 'asked'> & {setsValue: boolean; isVisitor: boolean}

/** The reply to an attempt, given the last one under the same key. Null if the attempt is to be carried out. */
function knownReply(stored: StoredReply, {press, asked, setsValue, isVisitor}: Attempt): Reply | null {
  const repeated = {...json(null, stored.status), body: stored.text}
  const isSame = stored.asked === asked
  // Another tab may have completed the request that this one is still retrying.
  if (isSame && Number(press) <= Number(stored.press)) return repeated
  if (Number(press) < Number(stored.press)) return json({success: false, message: overtaken}, 409)
  const done = JSON.parse(stored.text)
  // A refused attempt has changed nothing, so a later one replaces it: with another card, or with an edited text.
  if (setsValue || done?.success === false) return null
  // Visitors create apps. Only the first reply contains the app's id and the secret that makes it theirs.
  const isDoubt = isVisitor || stored.at > new Date(Date.now() - longestDoubt).toISOString()
  if (isSame && isDoubt) return repeated
  return json({...done, success: false, message: earlier, isEarlierDone: true, press: Number(stored.press)}, 409)
}

const earlier = 'What you sent before did arrive, so this was not sent. Send it again if you want this too.'

const overtaken = 'This was changed or taken back meanwhile, so it was not sent.'
