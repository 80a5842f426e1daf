import {setTimeout as wait} from 'node:timers/promises'
import type {Access} from './database/access.ts'
import {HTTPError, json, type Reply, type Request, readJSON} from './http.ts'

type Fault = {delay: number; status: number; reply: unknown; drop: boolean; times: number}

const maxDelay = 10 * 60 * 1000

type Refusals = {read: Map<string, number>; write: Map<string, number>}

/** For tests: makes endpoints slow, failing or refusing, and refuses access to parts of the database. */
export class Faults {
  readonly #faults = new Map<string, Fault>()
  readonly #refusals: Refusals = {read: new Map(), write: new Map()}

  /**
   * Sets a fault. The body of the request is one of these:
   * - {endpoint, delay?, status?, reply?, drop?, times?} for an endpoint. With `drop`, the request is carried out, but
   *   the connection breaks before the response.
   * - {read, times?} or {write, times?} to refuse reads or writes of all database paths that contain this part, such as
   *   "content/allPortals".
   *
   * `times` is how often the fault occurs before it ends. 0 removes it.
   */
  async set(request: Request): Promise<Reply> {
    const fault = await readJSON(request)
    const {endpoint, delay = 0, status = 200, reply, drop = false, times = Number.POSITIVE_INFINITY} = fault
    for (const kind of ['read', 'write'] as const) {
      const path = fault[kind]
      if (typeof path !== 'string' || typeof times !== 'number') continue
      this.#refusals[kind].set(path, times)
      return json({success: true})
    }
    if (typeof endpoint !== 'string') throw new HTTPError(400, 'Name the endpoint.')
    if (typeof delay !== 'number' || delay < 0 || delay > maxDelay) throw new HTTPError(400, 'The delay is in ms.')
    if (typeof status !== 'number' || status < 200 || status > 599)
      throw new HTTPError(400, 'This isn’t an HTTP status.')
    if (typeof times !== 'number') throw new HTTPError(400, 'Times must be a number.')
    this.#faults.set(endpoint, {delay, status, reply, drop: drop === true, times})
    return json({success: true})
  }

  /** Runs an endpoint with its fault, if there is one: waits, and may return the fault's reply without running it. */
  async intercept(endpoint: string, run: () => Reply | Promise<Reply>): Promise<Reply> {
    const fault = this.#faults.get(endpoint)
    if (!fault || fault.times <= 0) return run()
    fault.times--
    await wait(fault.delay)
    if (fault.drop) return {...(await run()), isLost: true}
    if (fault.reply === undefined && fault.status === 200) return run()
    if (typeof fault.reply === 'string') return {status: fault.status, body: fault.reply}
    return json(fault.reply ?? {success: false, message: 'This endpoint is out of order.'}, fault.status)
  }

  #refuses(kind: keyof Refusals, keys: string[]) {
    const path = `/${keys.join('/')}/`
    for (const [part, times] of this.#refusals[kind]) {
      if (times <= 0 || !path.includes(`/${part.replace(/^\/|\/$/g, '')}/`)) continue
      this.#refusals[kind].set(part, times - 1)
      return true
    }
    return false
  }

  /** Wraps the access rules with the configured refusals. */
  restrict = (access: Access): Access => ({
    ...access,
    mayRead: (user, root, keys, query) => !this.#refuses('read', keys) && access.mayRead(user, root, keys, query),
    mayWrite: (user, before, after, writes, now) =>
      !writes.some(({keys}) => this.#refuses('write', keys)) && access.mayWrite(user, before, after, writes, now),
  })
}
