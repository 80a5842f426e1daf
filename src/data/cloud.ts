import {getDatabaseAppID} from '#/core/currentApp'
import {baseAPIRoute} from './backend'
import {fetchToken} from './signIn'

/** What every endpoint may say beside its own data. */
type Reply<Data = object> = Partial<Data> & {success?: boolean; message?: string}

type Options = {signal?: AbortSignal; headers?: Record<string, string>}

const bearer = async () => ({Authorization: `Bearer ${await fetchToken()}`})

const call = (endpoint: string, init: RequestInit & {headers?: Record<string, string>}) =>
  fetch(`${baseAPIRoute()}/${endpoint}`, {...init, headers: {'Content-Type': 'application/json', ...init.headers}})

const post = async (endpoint: string, body: object, signed: boolean, {signal, headers}: Options = {}) =>
  call(endpoint, {
    method: 'POST',
    headers: {...headers, ...(signed && (await bearer()))},
    body: JSON.stringify(body),
    signal,
  })

// A refusal is JSON too, whatever its status: callers look at `success` and show `message`.

export async function apiPostAuthenticated<Data>(endpoint: string, body: object, options?: Options) {
  return (await (await post(endpoint, body, true, options)).json()) as Reply<Data>
}

export async function apiPostUnauthenticated<Data>(endpoint: string, body: object, options?: Options) {
  return (await (await post(endpoint, body, false, options)).json()) as Reply<Data>
}

/** A call about the current app. */
export const apiPostForApp = <Data>(endpoint: string, fields: object = {}, options?: Options) =>
  apiPostAuthenticated<Data>(endpoint, {databaseAppID: getDatabaseAppID(), ...fields}, options)

/** The same, also from visitors. */
export const apiPostForAppUnauthenticated = <Data>(endpoint: string, fields: object = {}, options?: Options) =>
  apiPostUnauthenticated<Data>(endpoint, {databaseAppID: getDatabaseAppID(), ...fields}, options)

/** Tells the server of something that is stored already, so that no answer could undo it. */
export async function apiPostUnread(endpoint: string, body: object) {
  await post(endpoint, body, true)
}

/** A plain text has no `success`: there the status tells a failure. */
async function textOf(response: Response) {
  const text = await response.text()
  if (!response.ok) throw new Error(text || `The server answered ${response.status}.`)
  return text
}

export const apiPostForText = async (endpoint: string, body: object, options?: Options) =>
  textOf(await post(endpoint, body, true, options))

export const apiGetText = async (endpoint: string) => textOf(await call(endpoint, {method: 'GET'}))

export async function apiGet<Data>(endpoint: string) {
  return (await (await call(endpoint, {method: 'GET'})).json()) as Data
}
