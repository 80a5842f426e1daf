import {createHash} from 'node:crypto'
import type {Tree} from './database/tree.ts'
import {json, type Reply} from './http.ts'

type Asked = {
  caller: string | null
  endpoint: string
  /** Of the caller's own choice: whoever asks again shows it again. */
  key: string
  body: object
}

type Kept = {at: string; asked: string; status: number; text: string}

const longest = 7 * 24 * 60 * 60 * 1000
/** What the answers to one caller may take, or to all visitors: else anybody could fill the memory with new keys. */
const mostKept = 10_000_000
/** What an answer takes beside its text. */
const around = 300

const hash = (value: unknown[]) => createHash('sha256').update(JSON.stringify(value)).digest('base64url')

/** Does once what is asked with a key: whoever asks again gets the first answer. */
export class Answers {
  readonly #records: Tree
  readonly #running = new Map<string, Promise<Reply>>()
  /** How much each answer since the start takes, by caller and place: the oldest first. */
  readonly #sizes = new Map<string | null, Map<string, number>>()

  constructor(records: Tree) {
    this.#records = records
    const all = (records.get('answers') ?? {}) as Record<string, Kept>
    const before = new Date(Date.now() - longest).toISOString()
    const old = Object.keys(all).filter(place => (all[place]?.at ?? '') < before)
    if (old.length > 0) records.update(Object.fromEntries(old.map(place => [`answers/${place}`, null])))
  }

  async once({caller, endpoint, key, body}: Asked, run: () => Promise<Reply>): Promise<Reply> {
    const place = hash([caller, key])
    while (this.#running.has(place)) await this.#running.get(place)

    const asked = hash([endpoint, body])
    const kept = this.#records.get(`answers/${place}`) as Kept | null
    if (kept?.asked === asked) return {...json(null, kept.status), body: kept.text}
    // A refusal has done nothing, so a changed request takes its place: an edited draft, or one that is now for later.
    if (kept && !isRefusal(kept)) return json({success: false, message: earlier}, 409)

    const running = run()
    this.#running.set(place, running)
    try {
      const reply = await running
      const first: Kept = {
        at: new Date().toISOString(),
        asked,
        status: reply.status ?? 200,
        text: String(reply.body),
      }
      this.#keep(caller, place, first)
      return reply
    } finally {
      this.#running.delete(place)
    }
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

const earlier = 'What you sent before did arrive, so this was not sent. Send it again if you want this too.'

const isRefusal = ({text}: Kept) => JSON.parse(text)?.success === false
