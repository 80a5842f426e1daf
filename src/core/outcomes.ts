import {glob} from './glob'

/** The operation was refused. `message` is a text for the user. */
export class RefusedError extends Error {
  override name = 'RefusedError'
  readonly title?: string

  constructor(message?: string, title?: string) {
    super(message)
    this.title = title
  }
}

/** The user canceled the operation. */
export class CanceledError extends Error {
  override name = 'CanceledError'
}

/** A retry can't help, for example because the record was deleted. */
export class NonRetryableError extends RefusedError {
  override name = 'NonRetryableError'
}

const messages = {
  notSent: "You seem to be offline, so nothing was sent. Please try again once you're connected.",
  readFailed: 'No answer came. Please check your internet connection and try again.',
  /** The operation may have been carried out. A retry is safe: the idempotency key prevents a second execution. */
  retrySafe:
    "The connection broke before the answer came, so we don't know whether it worked. Try again: it won't happen twice.",
  /** The operation may have been carried out, and a retry would repeat it. */
  retryUnsafe:
    "The connection broke before the answer came, so we don't know whether it worked. Please look before you try again.",
}

/** There was no response, or the request couldn't be sent. */
export class NoResponseError extends Error {
  override name = 'NoResponseError'
  readonly kind: keyof typeof messages

  constructor(kind: keyof typeof messages, cause?: unknown) {
    super(messages[kind], {cause})
    this.kind = kind
  }
}

const hasUserMessage = (error: unknown): error is Error =>
  error instanceof RefusedError || error instanceof NoResponseError

/** The database's access rules give no reason for a refusal. Usually a privilege is missing, or a text is too long. */
const accessRefusalText = (error: unknown) =>
  /permission.denied/i.test(String(error))
    ? 'That was refused. Perhaps you may not do this any more: please ask an admin who manages members.'
    : undefined

/** Text for the user that explains an error. `fallback` is used if the error has no text for users. */
export const reasonOf = (error: unknown, fallback = 'Something went wrong while reaching this app.') =>
  (hasUserMessage(error) && error.message) || accessRefusalText(error) || fallback

/** Logs failures that only developers can fix, such as a wrong argument. */
export function logUnexpectedError(error: unknown) {
  if (glob.appIsDevelopmentMode && !hasUserMessage(error)) console.warn(error)
}

/** The result of an operation that failed, or may have failed. */
export type Failure = {
  isDone: false
  /**
   * - "refused": the server refused the operation, or it failed for another reason.
   * - "notSent": it wasn't carried out, or repeating it does no harm.
   * - "unknown": it may have been carried out.
   * - "canceled": the user canceled it, so there is nothing to tell them.
   */
  ending: 'refused' | 'notSent' | 'unknown' | 'canceled'
  /** Text for the user. It replaces the screen's own text, since it is more specific. */
  message?: string
  title?: string
  /** Text for the user if the screen has none of its own. */
  reason?: string
}

export type Outcome<Reply> = {isDone: true; reply: Reply} | Failure

/**
 * Waits for an operation. Never rejects: if the operation fails, the outcome says how. A reply counts as a refusal if
 * it is false, or if its `success` is false.
 */
export async function outcomeOf<Reply>(operation: Promise<Reply>): Promise<Outcome<Reply>> {
  try {
    const reply = await operation
    const {success = reply !== false, message} = Object(reply) as {success?: boolean; message?: string}
    return success ? {isDone: true, reply} : {isDone: false, ending: 'refused', message}
  } catch (error) {
    if (error instanceof NoResponseError) {
      const ending = error.kind === 'notSent' || error.kind === 'readFailed' ? 'notSent' : 'unknown'
      return {isDone: false, ending, message: error.message}
    }
    if (error instanceof CanceledError) return {isDone: false, ending: 'canceled'}
    logUnexpectedError(error)
    if (error instanceof RefusedError)
      return {isDone: false, ending: 'refused', message: error.message, title: error.title}
    return {isDone: false, ending: 'refused', reason: accessRefusalText(error)}
  }
}
