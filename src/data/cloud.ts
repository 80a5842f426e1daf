import {FirebaseError} from 'firebase/app'
import {getDatabaseAppID} from '#/core/currentApp'
import {
  type EndpointName,
  type EndpointWith,
  type FieldsOf,
  ofPlatform,
  type ReplyOf,
  type RequestTo,
} from '#/core/endpoints'
import {NoAnswer, Refused} from '#/core/outcomes'
import {asLast, firstPress, isFirstPress} from '#/core/presses'
import {sleep} from '#/core/sleep'
import {waitingFor} from '#/core/waiting'
import {busyWhile} from '#/device/busyWhile'
import {build} from '#build/build'
import {baseAPIRoute} from './backend'
import {sharing} from './sharing'
import {fetchToken, getUser, getUserID} from './signIn'
import {forget, placeOf, press} from './unanswered'

/** What every endpoint may say beside its own data. */
export type Reply<Data = object> = Partial<Data> & {
  success?: boolean
  message?: string
  /** An earlier press was carried out, so this one wasn't. */
  isEarlierDone?: boolean
  /** Which one that was. */
  press?: number
}

type Options = {
  signal?: AbortSignal
  headers?: Record<string, string>
  /** Names what is to happen once: whoever gets no answer sends it again with the same one. */
  key?: string
}

type Visitor = {isVisitor?: boolean}

/** Where anybody may ask, a request can go out without saying who does. */
type By<Name extends EndpointName> = {isVisitor?: Name extends EndpointWith<{who: 'anybody'}> ? true : never}

const renewals = sharing<string>()

/** Proof of who asks. Requests of the same moment need no more than one new token. */
async function bearer() {
  try {
    const token = await renewals(`${getUser()?.refreshToken}`, fetchToken)
    return {Authorization: `Bearer ${token}`}
  } catch (error) {
    const isOffline = error instanceof FirebaseError && error.code === 'auth/network-request-failed'
    throw isOffline ? new NoAnswer('unsent', error) : error
  }
}

type Answer = {ok: boolean; status: number; text: string}

async function call(endpoint: EndpointName, init: RequestInit & {headers?: Record<string, string>}): Promise<Answer> {
  const headers = {'Content-Type': 'application/json', ...init.headers}
  const response = await fetch(`${baseAPIRoute()}/${endpoint}`, {...init, headers})
  return {ok: response.ok, status: response.status, text: await response.text()}
}

const send = (endpoint: EndpointName, body: string, {signal, headers}: Options) =>
  waitingFor('request', call(endpoint, {method: 'POST', headers, body, signal})).catch(error => {
    throw new NoAnswer('unsure', error)
  })

/** Of what can be sent again, in ms. */
const longestTry = 60_000

async function post(endpoint: EndpointName, body: string, {isVisitor, key, ...options}: Options & Visitor = {}) {
  const trying = new AbortController()
  const timer = key ? setTimeout(() => trying.abort(), longestTry) : undefined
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
    throw new NoAnswer('unsure', error)
  }
}

/**
 * A refusal is JSON too, whatever its status: callers look at `success` and show `message`. A server in front of the API
 * may answer in its place, and sends neither. What is answered with 401 wasn't looked at.
 */
function replyIn({ok, status, text}: Answer) {
  const reply = parsed(text)
  if (ok || (Object(reply).success !== undefined && status !== 401)) return reply
  throw status >= 500 ? new NoAnswer('unsure') : new Refused(Object(reply).message)
}

const postForReply = async (...request: Parameters<typeof post>) => replyIn(await post(...request))

/** Without an answer nobody has to look whether something was done: it was only a question. */
const readOnly = <Data>(asking: Promise<Data>) =>
  asking.catch(error => {
    throw error instanceof NoAnswer ? new NoAnswer('unread', error) : error
  })

type ReplyTo<Name extends EndpointName> = Promise<Reply<ReplyOf<Name>>>

const bodyOf = (endpoint: EndpointName, fields?: object) =>
  JSON.stringify(endpoint in ofPlatform ? fields : {databaseAppID: getDatabaseAppID(), ...fields})

/** The fields of a request, which may be left out where there is nothing to say. */
type Saying<Name extends EndpointName> =
  object extends FieldsOf<Name> ? [fields?: FieldsOf<Name>, by?: By<Name>] : [fields: FieldsOf<Name>, by?: By<Name>]

// Reading: lists, totals and records

const questions = sharing<{answer: Promise<Answer>}>()

/**
 * Whoever asks the same before a question has gone out shares its answer, since one of their own would be no newer. Each
 * gets a copy.
 */
async function ask(endpoint: EndpointName, body: string, {isVisitor}: Visitor = {}) {
  const {answer} = await questions(`${getUserID()} ${endpoint} ${body}`, async () => {
    const headers = await (isVisitor ? {} : bearer())
    return {answer: send(endpoint, body, {headers})}
  })
  return replyIn(await answer)
}

/** What was asked for, or a rejection: with the server's words when it refuses. */
export async function answered<Data>(asking: Promise<Reply<Data>>): Promise<Data> {
  const reply = await asking
  if (Object(reply).success === false) throw new Refused(reply.message)
  return reply as Data
}

/** Gives the reply whatever it says, where a refusal is an answer too: there is no such record. */
export const apiAsk = <Name extends EndpointName>(endpoint: Name, ...[fields, by]: Saying<Name>): ReplyTo<Name> =>
  readOnly(ask(endpoint, bodyOf(endpoint, fields), by))

export const apiRead = <Name extends EndpointName>(...question: Parameters<typeof apiAsk<Name>>) =>
  answered<ReplyOf<Name>>(apiAsk(...question))

// Acting: what must happen once, however often it is asked for

/** Before each try, in ms. */
const pauses = [0, 500, 1500, 4000]

/** The name of the draft that is sent, or a press whose key its caller keeps. */
export type DraftName = string | {key: string}

type Request = Visitor & {
  endpoint: EndpointName
  body: string
  uid: string | undefined
  draft: DraftName | null
  /** The value is to be the one that was chosen last. */
  isValue: boolean
}

async function carryOut({endpoint, body, isVisitor, uid, draft, isValue}: Request, place: string): Promise<Reply> {
  const key = typeof draft === 'string' ? await press(place) : (draft?.key ?? firstPress())
  let mayBeDone = !isFirstPress(key)
  try {
    for (const pause of pauses) {
      if (pause) await sleep(pause)
      // Somebody else has signed in meanwhile, and it would go out in their name.
      if (!isVisitor && getUserID() !== uid) break
      try {
        const reply = await postForReply(endpoint, body, {isVisitor, key: isValue ? asLast(key) : key})
        mayBeDone = false
        return reply
      } catch (error) {
        // A later try was turned away, which says nothing about the earlier ones.
        if (!(error instanceof NoAnswer)) throw mayBeDone ? new NoAnswer('unknown', error) : error
        mayBeDone ||= error.kind !== 'unsent'
      }
    }
    throw new NoAnswer(mayBeDone ? 'unknown' : 'unsent')
  } finally {
    if (!mayBeDone) await forget(place)
  }
}

let changedAt = 0
/** When something was last changed from here, as far as the cloud API does it. */
export const lastChangeAt = () => changedAt
const noteChange = () => {
  changedAt = Date.now()
}

const running = new Map<string, {body: string; reply: Promise<Reply>}>()

/**
 * Makes, sets, sends or pays something, and asks again by itself while no answer comes. `draft` says what becomes of it when
 * somebody presses again without knowing how it went:
 * - A name, like "comment on post 7": one version of what is sent under it is carried out at most, also after a restart.
 * - {last: name}: what was chosen last counts, whatever came of earlier presses.
 * - null: it is done anew, and no harm is done.
 *
 * Names stay on the device, so they have none of the draft's words.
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
  const place = placeOf(typeof name === 'string' ? name : (name?.key ?? `${endpoint} ${body}`))
  const before = running.get(place)
  // Tapped twice.
  if (before?.body === body) return before.reply
  const request = {endpoint, body, isVisitor, uid: getUserID(), draft: name, isValue}

  const begin = async () => {
    // A changed version waits for the answer to the one that is on its way.
    await before?.reply.catch(() => {})
    return carryOut(request, place)
  }
  const reply = busyWhile(waitingFor('request', begin()))
  running.set(place, {body, reply})
  const end = () => {
    noteChange()
    if (running.get(place)?.reply === reply) running.delete(place)
  }
  reply.then(end, end)
  return reply
}

/** If an earlier press was carried out, it is done. `isEarlierDone` tells whoever has changed something in between. */
export async function eitherPress<Data>(acting: Promise<Reply<Data>>): Promise<Reply<Data>> {
  const reply = await acting
  return reply.isEarlierDone ? {...reply, success: true} : reply
}

// Other requests

/** Asks for words or a number. Such an answer has no `success`: there the status tells a failure. */
export async function apiText<Name extends EndpointWith<{text: true} | {get: true}>>(
  endpoint: Name,
  ...[fields]: Name extends EndpointWith<{get: true}> ? [] : [fields: FieldsOf<Name>]
) {
  const asking = fields ? post(endpoint, bodyOf(endpoint, fields)) : call(endpoint, {method: 'GET'})
  const {ok, status, text} = await asking
  if (!ok) throw new Error(text || `The server answered ${status}.`)
  return text
}

/** One request, as it is written: whoever makes it sees to what comes of it. */
export const apiPostAuthenticated = <Name extends EndpointName>(
  endpoint: Name,
  body: RequestTo<Name>,
  options?: Options,
): ReplyTo<Name> => postForReply(endpoint, JSON.stringify(body), options)

/** What anybody may ask, such as whether a code is right, does no harm when it is asked again. */
export const apiPostUnauthenticated = <Name extends EndpointWith<{who: 'anybody'}>>(
  endpoint: Name,
  body: RequestTo<Name>,
  options?: Options,
): ReplyTo<Name> => readOnly(postForReply(endpoint, JSON.stringify(body), {...options, isVisitor: true}))
