import type {CloudAPI, EndpointName, ReplyOf, RequestTo} from '#/core/endpoints'
import type {PushSubject} from '#/core/records'
import type {Accounts} from '../accounts.ts'
import type {Json, Records} from '../records.ts'
import type {Processor} from './payments/processor.ts'

/** What an endpoint of the cloud API is given and what it answers. */

export type Caller = {
  uid: string
  email: string
  /** The platform's own people pass every check. */
  staff: boolean
}

export type Sent =
  | {kind: 'email'; to: string; subject: string; text: string; link?: string}
  | {kind: 'push'; to: string; title: string; body: string; uid: string; data: PushSubject}
  | {kind: 'text' | 'call'; to: string; text: string}
  /** Answers to a form of another service, by the numbers of its fields. */
  | {kind: 'form'; to: string; answers: {field: string; answer: string}[]}

export type World = {
  records: Records
  /** What the access rules say when this person's app asks for a record: so that a question has one answer. */
  mayRead(uid: string, path: string): boolean
  /** This server's own address, where links in mails lead. */
  home: string
  /** Keeps what a hosted server would really send. In a step, it goes out when that is stored. */
  send(message: Sent): void
  /** For the few endpoints that look people up, or come from a school. */
  accounts: Pick<Accounts, 'byEmail' | 'byID' | 'own' | 'release' | 'createFor' | 'correct' | 'customToken'>
  processor: Processor
  now(): Date
}

/** A request, or a record in one: nothing is known of a field until it is read. */
export type Asked<Field extends string> = {body: Record<Field, unknown>}

/** What an endpoint is given; what reads its request says which fields it needs. */
export type Call<Field extends string = never> = World &
  Asked<Field> & {
    /** The app that the request names. Where it names none, whoever reads this refuses. */
    readonly appID: string
    /** The caller's network address, to slow down guessing. */
    address: string
    /** Where this server was reached. */
    origin: string
    /** The caller's installation of the app, as it names itself. */
    device?: string
    /** Names what the caller means to happen once: the same whenever it asks again without knowing how that went. */
    act?: string
    /** Missing for visitors. */
    caller?: Caller
  }

/** Whoever only does what is asked says nothing: the caller reads {success: true}. */
type Answer<Name extends EndpointName> =
  | ReplyOf<Name>
  | {success: false; message?: string}
  // biome-ignore lint/suspicious/noConfusingVoidType: that is what a function without an answer gives.
  | (CloudAPI[Name] extends {reply: unknown} | {text: true} ? never : void)

type CallTo<Name extends EndpointName> = Call<Extract<keyof RequestTo<Name>, string>> &
  (CloudAPI[Name] extends {who: 'anybody'} ? unknown : {caller: Caller})

/**
 * All that it changes is stored in one step with its answer and its messages. Who has to wait for something changes nothing
 * before, and gives the step that comes after.
 */
type Run<Name extends EndpointName> = (call: CallTo<Name>) => Answer<Name> | Promise<() => Answer<Name>>

/** As the table of the API has it. A plain function is for whoever is signed in; what else is marked there is marked here. */
type EndpointOf<Name extends EndpointName> = CloudAPI[Name] extends {who: 'anybody'} | {text: true}
  ? Omit<CloudAPI[Name], 'request' | 'reply'> & {run: Run<Name>}
  : Run<Name>

/** A family of endpoints. All families together must hold every one. */
export type Endpoints = {[Name in EndpointName]?: EndpointOf<Name>}

type ForSignedIn = (call: Call<string> & {caller: Caller}) => unknown

/** Any of them, for whoever finds it by its name. */
export type Endpoint =
  | {who: 'anybody'; get?: true; text?: true; run(call: Call<string>): unknown}
  | {who?: undefined; text?: true; run: ForSignedIn}

/** One that may be a plain function. */
export const marked = (endpoint: Endpoint | ForSignedIn): Endpoint =>
  typeof endpoint === 'function' ? {run: endpoint} : endpoint

/** What a server begins with. */
export type Seed = {
  accounts: {uid: string; email: string; password: string; owner?: string}[]
  records: Json
  /** File-store path to a file of the repository. "stored:" and the path, in the records, becomes its address. */
  files?: Record<string, string>
}
