import type {EndpointName} from '#/core/endpoints'
import type {Accounts} from './accounts.ts'
import {idIn} from './api/body.ts'
import {type Caller, type Endpoint, type Endpoints, marked, type ServerContext} from './api/contract.ts'
import {isStaff} from './api/privileges.ts'
import type {Faults} from './faults.ts'
import {explain, HTTPError, json, maxLength, type Reply, type Request, readJSON} from './http.ts'
import type {IdempotentReplies, KeyedRequest} from './idempotentReplies.ts'
import {RefusedError} from './records.ts'

/** `body` is JSON text, since a parsed body can take twenty times the memory. */
export type Received = {endpoint: string; at: string; uid: string | null; body: string}

type Options = {
  endpoints: Endpoints
  context: ServerContext
  accounts: Accounts
  idempotentReplies: IdempotentReplies
  faults: Faults
  /** Called with each request, without its secrets. */
  note(received: Received): void
}

/** The cloud API: finds the endpoint, authenticates the caller and sends the reply. */
export function cloud({endpoints, context, accounts, idempotentReplies, faults, note}: Options) {
  const {records} = context
  const callerOf = ({headers}: Request): Caller | null => {
    const user = accounts.userOf(headers.authorization?.replace(/^Bearer /, '') ?? '')
    return user && {uid: user.uid, email: user.email, staff: isStaff(user.uid)}
  }

  const run = (endpoint: Endpoint, body: Record<string, unknown>, request: Request, caller: Caller | null) => {
    const method = endpoint.who === 'anybody' && endpoint.get ? 'GET' : 'POST'
    if (request.method !== method) throw new HTTPError(405, `Ask this endpoint by ${method}.`)
    const device = String(request.headers['x-device-id'] ?? '').slice(0, 100)
    const idempotencyKey = String(request.headers['idempotency-key'] ?? '').split('.')[0] || undefined
    const {ip, origin} = request
    const call = {
      ...{...context, body, ip, origin, device, idempotencyKey},
      get appID(): string {
        return idIn(this, 'databaseAppID')
      },
    }
    // Not a copy, since copying would evaluate the getter `appID`.
    if (caller) return endpoint.run(Object.assign(call, {caller}))
    if (endpoint.who !== 'anybody') throw new HTTPError(401, 'Please sign in again.')
    return endpoint.run(call)
  }

  /** Converts an error to a reply. */
  const inWords = (endpoint: Endpoint | undefined, error: unknown): Reply => {
    const isRefusal = error instanceof RefusedError
    const {status, message} = isRefusal ? {status: 400, message: error.message} : explain(error)
    if (endpoint?.text) return text(message, status)
    // A refusal is an ordinary reply. Callers recognise it by its content.
    return json({success: false, message}, isRefusal ? 200 : status)
  }

  /**
   * Runs a step in a transaction and returns its reply, or the promise of the next step. If it fails, all its changes
   * are undone.
   */
  const attempt = (endpoint: Endpoint, step: () => unknown): Reply | Promise<unknown> => {
    try {
      const result = records.transaction(step)
      if (result instanceof Promise) return result
      return endpoint.text ? text(String(result), 200) : json(result ?? {success: true})
    } catch (error) {
      return inWords(endpoint, error)
    }
  }

  /** Runs all steps of a request, only once if it has an idempotency key. */
  const carryOut = async (endpoint: Endpoint, step: () => unknown, asked: KeyedRequest | null): Promise<Reply> => {
    const answer = () => attempt(endpoint, step)
    const reply = asked ? idempotentReplies.once(asked, answer) : answer()
    if (!(reply instanceof Promise)) return reply
    const next = await reply.catch(error => () => {
      throw error
    })
    return carryOut(endpoint, next as () => unknown, asked)
  }

  return async (request: Request): Promise<Reply> => {
    const name = request.path.slice('/api/'.length)
    const found = Object.hasOwn(endpoints, name) ? endpoints[name as EndpointName] : undefined
    const endpoint = found && marked(found)
    try {
      const caller = callerOf(request)
      const body = request.method === 'GET' ? {} : await readJSON(request, maxLength[caller ? 'account' : 'visitor'])
      note({endpoint: name, at: new Date().toISOString(), uid: caller?.uid ?? null, body: shown(body)})
      const key = request.headers['idempotency-key']
      const asked =
        typeof key === 'string' && !endpoint?.text ? {caller: caller?.uid ?? null, endpoint: name, key, body} : null
      return await faults.meet(name, () => {
        if (!endpoint) throw new HTTPError(404, `There is no endpoint "${name}".`)
        return carryOut(endpoint, () => run(endpoint, body, request, caller), asked)
      })
    } catch (error) {
      return inWords(endpoint, error)
    }
  }
}

const text = (body: string, status: number): Reply => ({
  status,
  headers: {'content-type': 'text/plain; charset=utf-8'},
  body,
})

const secret = /password|passcode|token|secret|code$/i
const maxShownLength = 50_000

/** The request body without secrets, as JSON text. */
function shown(body: object) {
  const text = JSON.stringify(body, (name, part) => (secret.test(name) ? '(hidden)' : part))
  return text.length > maxShownLength ? '"(too long to show)"' : text
}
