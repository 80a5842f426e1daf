import {createHash} from 'node:crypto'
import type {Tree} from './database/tree.ts'
import {json, type Reply} from './http.ts'

export type KeyedRequest = {
  caller: string | null
  endpoint: string
  /**
   * Of the caller's own choice: "<act>.<press>", the press being how often the button was pressed for this act by then.
   * What merely sets a value adds ".last".
   */
  key: string
  body: object
}

type Kept = {at: string; press: string; asked: string; status: number; text: string}

const longest = 7 * 24 * 60 * 60 * 1000
/** For so long, whoever sends the same once more only doubts that it arrived. Later they may mean it anew. */
const longestDoubt = 10 * 60 * 1000
/** What the answers to one caller may take, or to all visitors: else anybody could fill the memory with new keys. */
const mostKept = 10_000_000
/** What an answer takes beside its text. */
const around = 300

const hash = (value: unknown[]) => createHash('sha256').update(JSON.stringify(value)).digest('base64url')

/** Does once what is asked with a key. Whoever asks again gets the first answer, or hears that something else was done. */
export class Answers {
  readonly #records: Tree
  /** How much each answer since the start takes, by caller and place: the oldest first. */
  readonly #sizes = new Map<string | null, Map<string, number>>()

  constructor(records: Tree) {
    this.#records = records
    const all = (records.get('answers') ?? {}) as Record<string, Kept>
    const before = new Date(Date.now() - longest).toISOString()
    const old = Object.keys(all).filter(place => (all[place]?.at ?? '') < before)
    if (old.length > 0) records.update(Object.fromEntries(old.map(place => [`answers/${place}`, null])))
  }

  /**
   * Keeps the answer in the very step that does what is asked: a server that dies has done both or neither. When `run`
   * promises something instead, nothing is done yet, and whoever has waited for it comes here again.
   */
  once<Result extends Reply | Promise<unknown>>(
    {caller, endpoint, key, body}: KeyedRequest,
    run: () => Result,
  ): Reply | Result {
    const [act, press = '', kind] = key.split('.')
    const place = hash([caller, act])
    const asked = hash([endpoint, body])
    const kept = this.#records.get(`answers/${place}`) as Kept | null
    const known = kept && knownAnswer(kept, {press, asked, setsValue: kind === 'last', isVisitor: caller === null})
    if (known) return known
    return this.#records.inOneStep(() => {
      const reply = run()
      if (reply instanceof Promise) return reply
      const {status = 200, body: text} = reply
      this.#keep(caller, place, {at: new Date().toISOString(), press, asked, status, text: String(text)})
      return reply
    })
  }

  /** Keeps an answer. When those to one caller take too much, the oldest go. */
  #keep(caller: string | null, place: string, answer: Kept): void {
    const sizes = this.#sizes.get(caller) ?? new Map<string, number>()
    this.#sizes.set(caller, sizes)
    sizes.delete(place)
    sizes.set(place, answer.text.length + around)
    const changes: Record<string, Kept | null> = {[`answers/${place}`]: answer}
    let sum = sizes.values().reduce((all, size) => all + size, 0)
    for (const [old, size] of sizes) {
      if (sum <= mostKept) break
      sum -= size
      sizes.delete(old)
      changes[`answers/${old}`] = null
    }
    this.#records.update(changes)
  }
}

type Press = Pick<Kept, 'press' | 'asked'> & {setsValue: boolean; isVisitor: boolean}

/** What is said to a press after what the last one of its act has led to. Null: it is carried out. */
function knownAnswer(kept: Kept, {press, asked, setsValue, isVisitor}: Press): Reply | null {
  const repeated = {...json(null, kept.status), body: kept.text}
  const isSame = kept.asked === asked
  // Another tab may have finished what this one still waits for.
  if (isSame && Number(press) <= Number(kept.press)) return repeated
  if (Number(press) < Number(kept.press)) return json({success: false, message: overtaken}, 409)
  const done = JSON.parse(kept.text)
  // A refusal has done nothing, so a later press takes its place: with another card, or with edited words.
  if (setsValue || done?.success === false) return null
  // Visitors make apps, and only the first answer says which and makes it theirs.
  const isDoubt = isVisitor || kept.at > new Date(Date.now() - longestDoubt).toISOString()
  if (isSame && isDoubt) return repeated
  return json({...done, success: false, message: earlier, isEarlierDone: true, press: Number(kept.press)}, 409)
}

const earlier = 'What you sent before did arrive, so this was not sent. Send it again if you want this too.'

const overtaken = 'This was changed or taken back meanwhile, so it was not sent.'
