import type {CloudAPI, EndpointName, ReplyOf, RequestTo} from '#/core/endpoints'
import type {PushData} from '#/core/records'
import type {Accounts} from '../accounts.ts'
import type {Json, Records} from '../records.ts'
import type {Processor} from './payments/processor.ts'

// Types of the API's endpoints: their context, requests and replies.

export type Caller = {
  uid: string
  email: string
  /** The platform's staff pass all checks of membership and privileges. */
  staff: boolean
}

export type OutboxMessage =
  | {kind: 'email'; to: string; subject: string; text: string; link?: string}
  | {kind: 'push'; to: string; title: string; body: string; uid: string; data: PushData}
  | {kind: 'text' | 'call'; to: string; text: string}
  /** Answers that the app has sent to a Google Form, by field number. `to` is the id of the form. */
  | {kind: 'form'; to: string; answers: {field: string; answer: string}[]}

export type ServerContext = {
  records: Records
  /** Whether the access rules let this user read a database path. Endpoints call this instead of repeating a rule. */
  mayRead(uid: string, path: string): boolean
  /** This server's own URL, for links in e-mails. */
  ownURL: string
  /** Stores a message in the outbox instead of sending it. If the current transaction fails, the message is removed. */
  send(message: OutboxMessage): void
  /** For the few endpoints that look up accounts, or create them for a school. */
  accounts: Pick<
    Accounts,
    | 'byEmail'
    | 'byID'
    | 'confirmOwnerAndRemovePassword'
    | 'endSchoolAccess'
    | 'createForSchool'
    | 'correctEmail'
    | 'customToken'
  >
  processor: Processor
  now(): Date
}

/** A request, or a record in it, whose fields haven't been validated yet. */
export type RequestWith<Field extends string> = {body: Record<Field, unknown>}

/**
 * The argument of an endpoint: the server's context and the request. Endpoints pass it on to functions that they share.
 * There, `Field` lists the fields of the request that the function reads. Every endpoint whose request has these fields
 * can call the function.
 */
export type Call<Field extends string = never> = ServerContext &
  RequestWith<Field> & {
    /** The id of the app that the request is about. If the request contains none, reading this property throws. */
    readonly appID: string
    /** The caller's IP address, for rate limits. */
    ip: string
    /** The URL under which the caller has reached this server. */
    origin: string
    /** The id that the caller's installation has chosen, for rate limits. */
    device?: string
    /** The idempotency key without the number of the attempt. It stays the same when the user tries again. */
    idempotencyKey?: string
    /** Undefined for visitors. */
    caller?: Caller
  }

/** The reply. An endpoint that returns nothing replies {success: true}. */
type Result<Name extends EndpointName> =
  | ReplyOf<Name>
  | {success: false; message?: string}
  // biome-ignore lint/suspicious/noConfusingVoidType: a function without a return value returns void.
  | (CloudAPI[Name] extends {reply: unknown} | {text: true} ? never : void)

type CallTo<Name extends EndpointName> = Call<Extract<keyof RequestTo<Name>, string>> &
  (CloudAPI[Name] extends {who: 'anybody'} ? unknown : {caller: Caller})

/**
 * All changes of an endpoint are stored in one transaction, together with its reply and its messages. So an endpoint
 * that has to wait, for example for another service, changes nothing itself. Its promise resolves to a function that
 * makes all changes.
 */
type Run<Name extends EndpointName> = (call: CallTo<Name>) => Result<Name> | Promise<() => Result<Name>>

/**
 * The implementation of an endpoint. Usually, this is just a function. If visitors may call the endpoint, or if it
 * replies with plain text, it is an object: the function as `run`, and the properties from `CloudAPI` that say so.
 */
type EndpointOf<Name extends EndpointName> = CloudAPI[Name] extends {who: 'anybody'} | {text: true}
  ? Omit<CloudAPI[Name], 'request' | 'reply'> & {run: Run<Name>}
  : Run<Name>

/** A part of the endpoints, such as those in one file. `endpoints.ts` combines the parts, and must lack no endpoint. */
export type Endpoints = {[Name in EndpointName]?: EndpointOf<Name>}

type ForSignedIn = (call: Call<string> & {caller: Caller}) => unknown

/** Any endpoint, for code that looks it up by name. */
export type Endpoint =
  | {who: 'anybody'; get?: true; text?: true; run(call: Call<string>): unknown}
  | {who?: undefined; text?: true; run: ForSignedIn}

/** Converts a plain function to an `Endpoint`. */
export const asEndpoint = (endpoint: Endpoint | ForSignedIn): Endpoint =>
  typeof endpoint === 'function' ? {run: endpoint} : endpoint

/** The initial data of a server. */
export type Seed = {
  /** `owner` is the e-mail address that the account's owner has confirmed. */
  accounts: {uid: string; email: string; password: string; owner?: string}[]
  records: Json
  /**
   * Files for the file store. The keys are their paths there, the values their paths in the repository. `records`
   * refers to a file by "stored:" and its key, which the server replaces by the file's URL.
   */
  files?: Record<string, string>
}
