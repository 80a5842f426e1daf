import type {EndpointName} from '#/core/endpoints'
import type {Accounts} from './accounts.ts'
import {idIn} from './api/body.ts'
import {asEndpoint, type Caller, type Endpoint, type Endpoints, type ServerContext} from './api/contract.ts'
import {isStaff} from './api/privileges.ts'
import type {Faults} from './faults.ts'
import {explain, HTTPError, json, maxRequestSize, type Reply, type Request, readJSON} from './http.ts'
import type {IdempotentReplies, KeyedRequest} from './idempotentReplies.ts'
import {RefusedError} from './records.ts'

/**
 * An entry of the request log, which tests read. The body is stored as JSON text: a parsed one can take twenty times
 * the memory.
 */
export type ReceivedRequest = {endpoint: string; at: string; uid: string | null; body: string}

type Options = {
  endpoints: Endpoints
  context: ServerContext
  accounts: Accounts
  idempotentReplies: IdempotentReplies
  /** Simulated failures, which tests set. */
  faults: Faults
  /** Called with each request, without its secrets. */
  onRequest(received: ReceivedRequest): void
}

/** The cloud API: finds the endpoint, authenticates the caller and sends the reply. */
export function cloud({endpoints, context, accounts, idempotentReplies, faults, onRequest}: Options) {
  const {records} = context
  const callerOf = ({headers}: Request): Caller | null => {
    const user = accounts.userOf(headers.authorization?.replace(/^Bearer /, '') ?? '')
    return user && {uid: user.uid, email: user.email, staff: isStaff(user.uid)}
  }

  const callEndpoint = (endpoint: Endpoint, body: Record<string, unknown>, request: Request, caller: Caller | null) => {
    const method = endpoint.who === 'anybody' && endpoint.get ? 'GET' : 'POST'
    if (request.method !== method) throw new HTTPError(405, `Ask this endpoint by ${method}.`)
    const device = String(request.headers['x-device-id'] ?? '').slice(0, 100)
    // The key is "<id>.<attempt>". All attempts share the id.
    const idempotencyKey = String(request.headers['idempotency-key'] ?? '').split('.')[0] || undefined
    const {ip, origin} = request
    const call = {
      ...context,
      body,
      ip,
      origin,
      device,
      idempotencyKey,
      get appID(): string {
        return idIn(this, 'databaseAppID')
      },
    }
    // Adds the caller to the same object: `{...call, caller}` would run the getter `appID`, which throws if there is no
    // id.
    if (caller) return endpoint.run(Object.assign(call, {caller}))
    if (endpoint.who !== 'anybody') throw new HTTPError(401, 'Please sign in again.')
    return endpoint.run(call)
  }

  /** Converts an error to a reply. */
  const errorReply = (endpoint: Endpoint | undefined, error: unknown): Reply => {
    const isRefusal = error instanceof RefusedError
    const {status, message} = isRefusal ? {status: 400, message: error.message} : explain(error)
    if (endpoint?.text) return textReply(message, status)
    // A refusal is an ordinary reply. Callers recognise it by its content.
    return json({success: false, message}, isRefusal ? 200 : status)
  }

  /**
   * Runs one step of an endpoint in a transaction, and returns the reply. An endpoint that has to wait, for example for
   * another service, returns a promise of its next step instead. If a step fails, all its changes are undone.
   */
  const runStep = (endpoint: Endpoint, step: () => unknown): Reply | Promise<unknown> => {
    try {
      const result = records.transaction(step)
      if (result instanceof Promise) return result
      return endpoint.text ? textReply(String(result), 200) : json(result ?? {success: true})
    } catch (error) {
      return errorReply(endpoint, error)
    }
  }

  /** Runs all steps of a request, but only once for each idempotency key. */
  const runSteps = async (
    endpoint: Endpoint,
    step: () => unknown,
    keyedRequest: KeyedRequest | null,
  ): Promise<Reply> => {
    const run = () => runStep(endpoint, step)
    const reply = keyedRequest ? idempotentReplies.once(keyedRequest, run) : run()
    if (!(reply instanceof Promise)) return reply
    // If the promise rejects, the next step throws its error, so that `runStep` converts it to a reply.
    const next = await reply.catch(error => () => {
      throw error
    })
    return runSteps(endpoint, next as () => unknown, keyedRequest)
  }

  return async (request: Request): Promise<Reply> => {
    const name = request.path.slice('/api/'.length)
    const definition = Object.hasOwn(endpoints, name) ? endpoints[name as EndpointName] : undefined
    const endpoint = definition && asEndpoint(definition)
    try {
      const caller = callerOf(request)
      const body =
        request.method === 'GET' ? {} : await readJSON(request, maxRequestSize[caller ? 'signedIn' : 'visitor'])
      onRequest({endpoint: name, at: new Date().toISOString(), uid: caller?.uid ?? null, body: loggedBody(body)})
      const key = request.headers['idempotency-key']
      const keyedRequest =
        typeof key === 'string' && !endpoint?.text ? {caller: caller?.uid ?? null, endpoint: name, key, body} : null
      return await faults.intercept(name, () => {
        if (!endpoint) throw new HTTPError(404, `There is no endpoint "${name}".`)
        return runSteps(endpoint, () => callEndpoint(endpoint, body, request, caller), keyedRequest)
      })
    } catch (error) {
      return errorReply(endpoint, error)
    }
  }
}

const textReply = (body: string, status: number): Reply => ({
  status,
  headers: {'content-type': 'text/plain; charset=utf-8'},
  body,
})

const secretFields = /password|passcode|token|secret|code$/i
const maxLoggedLength = 50_000

/** The request body without secrets, as JSON text. */
function loggedBody(body: object) {
  const text = JSON.stringify(body, (name, part) => (secretFields.test(name) ? '(hidden)' : part))
  return text.length > maxLoggedLength ? '"(too long to show)"' : text
}
