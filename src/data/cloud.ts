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
import {releaseKey, storageKeyOf, takeKey} from './pendingKeys'
import {fetchToken, getUser, getUserID} from './signIn'

/** Fields that any endpoint's reply may have besides its own data. */
export type Reply<Data = object> = Partial<Data> & {
  success?: boolean
  message?: string
  /** An earlier attempt under this idempotency key was carried out, so this one wasn't. */
  isEarlierDone?: boolean
  /** The number of that earlier attempt. */
  press?: number
}

type Options = {
  signal?: AbortSignal
  headers?: Record<string, string>
  /** The idempotency key. A request without a response is repeated with the same key. */
  key?: string
}

type Visitor = {isVisitor?: boolean}

/** Endpoints that are open to anybody accept requests without authentication. */
type By<Name extends EndpointName> = {isVisitor?: Name extends EndpointWith<{who: 'anybody'}> ? true : never}

const renewals = dedupeInFlight<string>()

/** The authorization header. Concurrent requests share one token refresh. */
async function bearer() {
  try {
    const token = await renewals(`${getUser()?.refreshToken}`, fetchToken)
    return {Authorization: `Bearer ${token}`}
  } catch (error) {
    const isOffline = error instanceof FirebaseError && error.code === 'auth/network-request-failed'
    throw isOffline ? new NoResponseError('notSent', error) : error
  }
}

type Answer = {ok: boolean; status: number; text: string}

async function call(endpoint: EndpointName, init: RequestInit & {headers?: Record<string, string>}): Promise<Answer> {
  const headers = {'Content-Type': 'application/json', ...init.headers}
  const response = await fetch(`${baseAPIRoute()}/${endpoint}`, {...init, headers})
  return {ok: response.ok, status: response.status, text: await response.text()}
}

const send = (endpoint: EndpointName, body: string, {signal, headers}: Options) =>
  trackPending('request', call(endpoint, {method: 'POST', headers, body, signal})).catch(error => {
    throw new NoResponseError('retryUnsafe', error)
  })

/** Timeout of a request that can safely be repeated, in ms. */
const requestTimeout = 60_000

async function post(endpoint: EndpointName, body: string, {isVisitor, key, ...options}: Options & Visitor = {}) {
  const trying = new AbortController()
  const timer = key ? setTimeout(() => trying.abort(), requestTimeout) : undefined
  try {
    const signature = isVisitor ? {} : await bearer()
    const headers = {...options.headers, ...(key && {'Idempotency-Key': key}), ...signature}
    return await send(endpoint, body, {signal: key ? trying.signal : options.signal, headers})
  } finally {
    clearTimeout(timer)
  }
}

function parsed(text: string) {
  try {
    return JSON.parse(text)
  } catch (error) {
    throw new NoResponseError('retryUnsafe', error)
  }
}

/**
 * Parses a reply. A refusal is JSON too, whatever its status: callers check `success` and show `message`. Exceptions:
 * - a gateway in front of the API may answer instead, without these fields;
 * - a 401 is thrown, since the API hasn't looked at the request: it says nothing about an earlier attempt.
 */
function replyIn({ok, status, text}: Answer) {
  const reply = parsed(text)
  if (ok || (Object(reply).success !== undefined && status !== 401)) return reply
  throw status >= 500 ? new NoResponseError('retryUnsafe') : new RefusedError(Object(reply).message)
}

const postForReply = async (...request: Parameters<typeof post>) => replyIn(await post(...request))

/** For requests that change nothing: if no response comes, the user needn't check whether something was done. */
const readOnly = <Data>(asking: Promise<Data>) =>
  asking.catch(error => {
    throw error instanceof NoResponseError ? new NoResponseError('readFailed', error) : error
  })

type ReplyTo<Name extends EndpointName> = Promise<Reply<ReplyOf<Name>>>

const bodyOf = (endpoint: EndpointName, fields?: object) =>
  JSON.stringify(endpoint in platformEndpoints ? fields : {databaseAppID: getDatabaseAppID(), ...fields})

/** Arguments of a request. The fields can be omitted if all of them are optional. */
type Saying<Name extends EndpointName> =
  object extends FieldsOf<Name> ? [fields?: FieldsOf<Name>, by?: By<Name>] : [fields: FieldsOf<Name>, by?: By<Name>]

// Reads: lists, totals and records

const questions = dedupeInFlight<{answer: Promise<Answer>}>()

/**
 * Callers that ask the same share one request until it is sent. Later callers need a newer reply, so they send their
 * own. Each caller gets a copy.
 */
async function ask(endpoint: EndpointName, body: string, {isVisitor}: Visitor = {}) {
  const {answer} = await questions(`${getUserID()} ${endpoint} ${body}`, async () => {
    const headers = await (isVisitor ? {} : bearer())
    return {answer: send(endpoint, body, {headers})}
  })
  return replyIn(await answer)
}

/** Resolves to the reply's data. Rejects with the server's message if `success` is false. */
export async function unwrapReply<Data>(asking: Promise<Reply<Data>>): Promise<Data> {
  const reply = await asking
  if (Object(reply).success === false) throw new RefusedError(reply.message)
  return reply as Data
}

/** Resolves to the whole reply, even if `success` is false: for requests where "no such record" is a valid result. */
export const apiAsk = <Name extends EndpointName>(endpoint: Name, ...[fields, by]: Saying<Name>): ReplyTo<Name> =>
  readOnly(ask(endpoint, bodyOf(endpoint, fields), by))

export const apiRead = <Name extends EndpointName>(...question: Parameters<typeof apiAsk<Name>>) =>
  unwrapReply<ReplyOf<Name>>(apiAsk(...question))

// Writes: operations that must happen once, however often they are requested

/** Delays before the first request and before each automatic retry, in ms. */
const retryDelays = [0, 500, 1500, 4000]

/** Names the draft that is sent, or is an idempotency key that the caller stores. */
export type DraftName = string | {key: string}

type Request = Visitor & {
  endpoint: EndpointName
  body: string
  uid: string | undefined
  draft: DraftName | null
  /** The last value wins, as `{last}` says in `apiAct`. */
  isValue: boolean
}

async function carryOut({endpoint, body, isVisitor, uid, draft, isValue}: Request, storageKey: string): Promise<Reply> {
  const key = typeof draft === 'string' ? await takeKey(storageKey) : (draft?.key ?? newIdempotencyKey())
  let mayBeDone = !isFirstAttempt(key)
  try {
    for (const pause of retryDelays) {
      if (pause) await sleep(pause)
      // Another user has signed in meanwhile: the request would be sent in their name.
      if (!isVisitor && getUserID() !== uid) break
      try {
        const reply = await postForReply(endpoint, body, {isVisitor, key: isValue ? asLastWriteWins(key) : key})
        mayBeDone = false
        return reply
      } catch (error) {
        // A retry was refused, which says nothing about the requests before it.
        if (!(error instanceof NoResponseError)) throw mayBeDone ? new NoResponseError('retrySafe', error) : error
        mayBeDone ||= error.kind !== 'notSent'
      }
    }
    throw new NoResponseError(mayBeDone ? 'retrySafe' : 'notSent')
  } finally {
    if (!mayBeDone) await releaseKey(storageKey)
  }
}

let changedAt = 0
/** When this device last changed something through the cloud API. */
export const lastChangeAt = () => changedAt
const noteChange = () => {
  changedAt = Date.now()
}

const running = new Map<string, {body: string; reply: Promise<Reply>}>()

/**
 * Creates, sets, sends or pays something, and retries automatically while no response comes. `draft` decides what
 * happens when the user submits again without knowing the outcome:
 * - A name, like "comment on post 7": at most one version of this draft is carried out, also after a restart of the
 *   app.
 * - `{last: name}`: the last submitted value wins, whatever happened to earlier ones.
 * - `null`: the request is carried out again, which does no harm.
 *
 * Names are stored on the device, so they must not contain what the user wrote.
 */
export function apiAct<Name extends EndpointName>(
  endpoint: Name,
  fields: FieldsOf<Name>,
  draft: DraftName | {last: string} | null,
  {isVisitor}: By<Name> = {},
): ReplyTo<Name> {
  const body = bodyOf(endpoint, fields)
  if (!build.backend.knowsRepeatedRequests) return postForReply(endpoint, body, {isVisitor}).finally(noteChange)
  const isValue = draft !== null && typeof draft === 'object' && 'last' in draft
  const name = isValue ? draft.last : draft
  const storageKey = storageKeyOf(typeof name === 'string' ? name : (name?.key ?? `${endpoint} ${body}`))
  const before = running.get(storageKey)
  // A double tap.
  if (before?.body === body) return before.reply
  const request = {endpoint, body, isVisitor, uid: getUserID(), draft: name, isValue}

  const begin = async () => {
    // A changed version waits for the response to the previous one.
    await before?.reply.catch(() => {})
    return carryOut(request, storageKey)
  }
  const reply = blockUnloadWhile(trackPending('request', begin()))
  running.set(storageKey, {body, reply})
  const end = () => {
    noteChange()
    if (running.get(storageKey)?.reply === reply) running.delete(storageKey)
  }
  reply.then(end, end)
  return reply
}

/**
 * Treats an earlier attempt that succeeded as success. `isEarlierDone` tells callers that have changed something since.
 */
export async function acceptEarlierAttempt<Data>(acting: Promise<Reply<Data>>): Promise<Reply<Data>> {
  const reply = await acting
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
  const asking = fields ? post(endpoint, bodyOf(endpoint, fields)) : call(endpoint, {method: 'GET'})
  const {ok, status, text} = await asking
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
): ReplyTo<Name> => readOnly(postForReply(endpoint, JSON.stringify(body), {...options, isVisitor: true}))
