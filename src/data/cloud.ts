import {FirebaseError} from 'firebase/app'
import {getDatabaseAppID} from '#/core/currentApp'
import {
  type EndpointName,
  type EndpointWith,
  type FieldsOf,
  platformEndpoints,
  type ReplyOf,
  type RequestTo,
} from '#/core/endpoints'
import {asLastWriteWins, isFirstAttempt, newIdempotencyKey} from '#/core/idempotencyKey'
import {NoResponseError, RefusedError} from '#/core/outcomes'
import {trackPending} from '#/core/pendingRequests'
import {sleep} from '#/core/sleep'
import {blockUnloadWhile} from '#/device/blockUnloadWhile'
import {build} from '#build/build'
import {baseAPIRoute} from './backend'
import {dedupeInFlight} from './dedupeInFlight'
import {releaseIdempotencyKey, storageKeyOf, takeIdempotencyKey} from './pendingKeys'
import {getUser, getUserID, refreshIDToken} from './signIn'

/** Fields that any endpoint's reply may have besides its own data. */
export type Reply<Data = object> = Partial<Data> & {
  success?: boolean
  message?: string
  /** An earlier attempt under this idempotency key was carried out, so this one wasn't. */
  isEarlierDone?: boolean
  /** Number of that earlier attempt. An attempt is one press of the button, with all automatic retries. */
  press?: number
}

type Options = {
  signal?: AbortSignal
  headers?: Record<string, string>
  /** The idempotency key. A request without a response is repeated with the same key. */
  key?: string
}

type VisitorOption = {isUnauthenticated?: boolean}

/**
 * `isUnauthenticated` sends the request without authentication. Only endpoints that are open to anybody accept that.
 */
type VisitorOptionOf<Name extends EndpointName> = {
  isUnauthenticated?: Name extends EndpointWith<{who: 'anybody'}> ? true : never
}

const tokenRefreshes = dedupeInFlight<string>()

/** The authorization header. Concurrent requests share one token refresh. */
async function authorizationHeader() {
  try {
    const token = await tokenRefreshes(`${getUser()?.refreshToken}`, refreshIDToken)
    return {Authorization: `Bearer ${token}`}
  } catch (error) {
    const isOffline = error instanceof FirebaseError && error.code === 'auth/network-request-failed'
    throw isOffline ? new NoResponseError('notSent', error) : error
  }
}

type APIResponse = {ok: boolean; status: number; text: string}

async function call(
  endpoint: EndpointName,
  init: RequestInit & {headers?: Record<string, string>},
): Promise<APIResponse> {
  const headers = {'Content-Type': 'application/json', ...init.headers}
  const response = await fetch(`${baseAPIRoute()}/${endpoint}`, {...init, headers})
  return {ok: response.ok, status: response.status, text: await response.text()}
}

const send = (endpoint: EndpointName, body: string, {signal, headers}: Options) =>
  trackPending('request', call(endpoint, {method: 'POST', headers, body, signal})).catch(error => {
    throw new NoResponseError('retryUnsafe', error)
  })

/** Timeout of a request with an idempotency key, in ms. Such a request can safely be repeated. */
const requestTimeout = 60_000

async function post(
  endpoint: EndpointName,
  body: string,
  {isUnauthenticated, key, ...options}: Options & VisitorOption = {},
) {
  const timeoutController = new AbortController()
  const timer = key ? setTimeout(() => timeoutController.abort(), requestTimeout) : undefined
  try {
    const authorization = isUnauthenticated ? {} : await authorizationHeader()
    const headers = {...options.headers, ...(key && {'Idempotency-Key': key}), ...authorization}
    return await send(endpoint, body, {signal: key ? timeoutController.signal : options.signal, headers})
  } finally {
    clearTimeout(timer)
  }
}

function parseJSON(text: string) {
  try {
    return JSON.parse(text)
  } catch (error) {
    throw new NoResponseError('retryUnsafe', error)
  }
}

/**
 * Returns the API's reply from a response. The API also replies when it refuses a request: callers check `success` and
 * show `message`. Throws if the HTTP status is an error, and one of these is true:
 * - The response has no `success`, so it comes from a gateway in front of the API.
 * - The status is 401: the API didn't accept the sign-in, and hasn't processed this request.
 */
function replyOf({ok, status, text}: APIResponse) {
  const reply = parseJSON(text)
  if (ok || (Object(reply).success !== undefined && status !== 401)) return reply
  throw status >= 500 ? new NoResponseError('retryUnsafe') : new RefusedError(Object(reply).message)
}

const postForReply = async (...request: Parameters<typeof post>) => replyOf(await post(...request))

/**
 * Wraps a request that may safely be repeated. If no response comes, the error doesn't ask the user to check whether
 * something was done.
 */
const treatAsRepeatable = <Data>(request: Promise<Data>) =>
  request.catch(error => {
    throw error instanceof NoResponseError ? new NoResponseError('readFailed', error) : error
  })

type ReplyTo<Name extends EndpointName> = Promise<Reply<ReplyOf<Name>>>

const bodyOf = (endpoint: EndpointName, fields?: object) =>
  JSON.stringify(endpoint in platformEndpoints ? fields : {databaseAppID: getDatabaseAppID(), ...fields})

/** Arguments of a request. The fields can be omitted if all of them are optional. */
type RequestArgs<Name extends EndpointName> =
  object extends FieldsOf<Name>
    ? [fields?: FieldsOf<Name>, options?: VisitorOptionOf<Name>]
    : [fields: FieldsOf<Name>, options?: VisitorOptionOf<Name>]

// Reads: lists, totals and records

const pendingReads = dedupeInFlight<{response: Promise<APIResponse>}>()

/**
 * Sends a read. Identical reads share one request if they start before it is sent, while it waits for the token. Reads
 * that start later need a newer reply, so they send a new request. Each caller gets its own copy of the reply.
 */
async function sendRead(endpoint: EndpointName, body: string, {isUnauthenticated}: VisitorOption = {}) {
  const {response} = await pendingReads(`${getUserID()} ${endpoint} ${body}`, async () => {
    const headers = await (isUnauthenticated ? {} : authorizationHeader())
    // In an object, so that this promise resolves when the request is sent, not when its response arrives.
    return {response: send(endpoint, body, {headers})}
  })
  return replyOf(await response)
}

/** Resolves to the reply's data. Rejects with the server's message if `success` is false. */
export async function unwrapReply<Data>(pendingReply: Promise<Reply<Data>>): Promise<Data> {
  const reply = await pendingReply
  if (Object(reply).success === false) throw new RefusedError(reply.message)
  return reply as Data
}

/** Resolves to the whole reply, even if `success` is false: for requests where "no such record" is a valid result. */
export const fetchAnyReply = <Name extends EndpointName>(
  endpoint: Name,
  ...[fields, options]: RequestArgs<Name>
): ReplyTo<Name> => treatAsRepeatable(sendRead(endpoint, bodyOf(endpoint, fields), options))

export const apiRead = <Name extends EndpointName>(...args: Parameters<typeof fetchAnyReply<Name>>) =>
  unwrapReply<ReplyOf<Name>>(fetchAnyReply(...args))

// Writes: requests that change something

/** Delays before the first request and before each automatic retry, in ms. */
const retryDelays = [0, 500, 1500, 4000]

/** The name of the draft that is sent, or an idempotency key that the caller stores. */
export type DraftName = string | {key: string}

type WriteRequest = VisitorOption & {
  endpoint: EndpointName
  body: string
  uid: string | undefined
  draftName: DraftName | null
  /** The request sets a value, and the last value wins: see `{last}` in `apiAct`. */
  isValue: boolean
}

async function carryOut(
  {endpoint, body, isUnauthenticated, uid, draftName, isValue}: WriteRequest,
  storageKey: string,
): Promise<Reply> {
  const key =
    typeof draftName === 'string' ? await takeIdempotencyKey(storageKey) : (draftName?.key ?? newIdempotencyKey())
  // A draft keeps its key only while the outcome is unknown. So if this isn't the first attempt with the key, an
  // earlier one may have been carried out.
  let mayBeDone = !isFirstAttempt(key)
  try {
    for (const delay of retryDelays) {
      if (delay) await sleep(delay)
      // If another user has signed in meanwhile, the request would be sent in their name.
      if (!isUnauthenticated && getUserID() !== uid) break
      try {
        const reply = await postForReply(endpoint, body, {isUnauthenticated, key: isValue ? asLastWriteWins(key) : key})
        mayBeDone = false
        return reply
      } catch (error) {
        // If a retry is refused, an earlier request may still have been carried out.
        if (!(error instanceof NoResponseError)) throw mayBeDone ? new NoResponseError('retrySafe', error) : error
        mayBeDone ||= error.kind !== 'notSent'
      }
    }
    throw new NoResponseError(mayBeDone ? 'retrySafe' : 'notSent')
  } finally {
    if (!mayBeDone) await releaseIdempotencyKey(storageKey)
  }
}

let changedAt = 0
/** Time at which the last request that changes something ended, successful or not. 0 if there was none. */
export const lastChangeAt = () => changedAt
const recordChange = () => {
  changedAt = Date.now()
}

/** Writes without an outcome yet, by their storage key. */
const pendingWrites = new Map<string, {body: string; reply: Promise<Reply>}>()

/**
 * Creates, sets, sends or pays something, and retries automatically while no response comes. `draftName` decides what
 * happens when the user submits again without knowing the outcome:
 * - A name, like "comment on post 7": at most one version of this draft is carried out, even if the program was
 *   restarted in between.
 * - `{last: name}`: the last submitted value wins, whatever happened to earlier ones.
 * - `null`: the request is carried out again, which does no harm.
 *
 * Names are stored on the device, so they must not contain what the user wrote.
 */
export function apiAct<Name extends EndpointName>(
  endpoint: Name,
  fields: FieldsOf<Name>,
  draftName: DraftName | {last: string} | null,
  {isUnauthenticated}: VisitorOptionOf<Name> = {},
): ReplyTo<Name> {
  const body = bodyOf(endpoint, fields)
  if (!build.backend.supportsIdempotencyKeys)
    return postForReply(endpoint, body, {isUnauthenticated}).finally(recordChange)
  const isValue = draftName !== null && typeof draftName === 'object' && 'last' in draftName
  const name = isValue ? draftName.last : draftName
  const storageKey = storageKeyOf(typeof name === 'string' ? name : (name?.key ?? `${endpoint} ${body}`))
  const previous = pendingWrites.get(storageKey)
  // A double tap: both callers get the same reply.
  if (previous?.body === body) return previous.reply
  const request = {endpoint, body, isUnauthenticated, uid: getUserID(), draftName: name, isValue}

  const sendInOrder = async () => {
    // A changed version waits for the response to the previous one.
    await previous?.reply.catch(() => {})
    return carryOut(request, storageKey)
  }
  const reply = blockUnloadWhile(trackPending('request', sendInOrder()))
  pendingWrites.set(storageKey, {body, reply})
  const end = () => {
    recordChange()
    if (pendingWrites.get(storageKey)?.reply === reply) pendingWrites.delete(storageKey)
  }
  reply.then(end, end)
  return reply
}

/**
 * Treats an earlier attempt that succeeded as success. Callers check `isEarlierDone` if the user may have changed
 * something since that attempt.
 */
export async function succeedIfDoneEarlier<Data>(pendingReply: Promise<Reply<Data>>): Promise<Reply<Data>> {
  const reply = await pendingReply
  return reply.isEarlierDone ? {...reply, success: true} : reply
}

// Other requests

/**
 * Requests a text or a number. These replies have no `success` field: the HTTP status tells whether the request failed.
 */
export async function apiText<Name extends EndpointWith<{text: true} | {get: true}>>(
  endpoint: Name,
  ...[fields]: Name extends EndpointWith<{get: true}> ? [] : [fields: FieldsOf<Name>]
) {
  const response = fields ? post(endpoint, bodyOf(endpoint, fields)) : call(endpoint, {method: 'GET'})
  const {ok, status, text} = await response
  if (!ok) throw new Error(text || `The server answered ${status}.`)
  return text
}

/** Sends one request, without retries. The caller handles its outcome. */
export const apiPostAuthenticated = <Name extends EndpointName>(
  endpoint: Name,
  body: RequestTo<Name>,
  options?: Options,
): ReplyTo<Name> => postForReply(endpoint, JSON.stringify(body), options)

/** Sends a request without authentication, such as checking a code. Repeating it does no harm. */
export const apiPostUnauthenticated = <Name extends EndpointWith<{who: 'anybody'}>>(
  endpoint: Name,
  body: RequestTo<Name>,
  options?: Options,
): ReplyTo<Name> =>
  treatAsRepeatable(postForReply(endpoint, JSON.stringify(body), {...options, isUnauthenticated: true}))
