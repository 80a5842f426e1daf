import {glob} from './glob'

/** The server said no, in words for the person. */
export class Refused extends Error {
  override name = 'Refused'
  readonly title?: string

  constructor(message?: string, title?: string) {
    super(message)
    this.title = title
  }
}

/** Whoever wanted it has decided against it meanwhile. */
export class Withdrawn extends Error {
  override name = 'Withdrawn'
}

/** It was deleted, and asking again won't bring it back. */
export class Gone extends Refused {
  override name = 'Gone'
}

const sentences = {
  unsent: "You seem to be offline, so nothing was sent. Please try again once you're connected.",
  unread: 'No answer came. Please check your internet connection and try again.',
  /** It may have been done, and asking again does it once at most. */
  unknown:
    "The line broke before the answer came, so we don't know whether it worked. Try again: it won't happen twice.",
  /** It may have been done, and asking again would do it once more. */
  unsure:
    "The line broke before the answer came, so we don't know whether it worked. Please look before you try again.",
}

/** Nobody answered. */
export class NoAnswer extends Error {
  override name = 'NoAnswer'
  readonly kind: keyof typeof sentences

  constructor(kind: keyof typeof sentences, cause?: unknown) {
    super(sentences[kind], {cause})
    this.kind = kind
  }
}

const isForPerson = (failure: unknown): failure is Error => failure instanceof Refused || failure instanceof NoAnswer

/** The access rules don't say why they refuse something: mostly a right is missing, or a text is too long. */
const forbidden = (failure: unknown) =>
  /permission.denied/i.test(String(failure))
    ? 'That was refused. Perhaps you may not do this any more: please ask an admin who manages members.'
    : undefined

/** Why something didn't load, for the person. */
export const reasonOf = (failure: unknown) =>
  (isForPerson(failure) && failure.message) || forbidden(failure) || 'Something went wrong while reaching this app.'

/** Logs what only developers can do something about, such as a wrong argument. */
export function noteCause(failure: unknown) {
  if (glob.appIsDevelopmentMode && !isForPerson(failure)) console.warn(failure)
}

/** How something ended that didn't work, or may not have. */
export type Failure = {
  isDone: false
  /** "unsent": it certainly wasn't done. "unknown": it may have been. "withdrawn": the person knows. */
  ending: 'refused' | 'unsent' | 'unknown' | 'withdrawn'
  /** For the person, where there is a better one than the screen's own. */
  message?: string
  title?: string
  /** What is known where the screen has no words of its own. */
  reason?: string
}

export type Outcome<Reply> = {isDone: true; reply: Reply} | Failure

/** Waits for an operation and never rejects: `success` false, a rejection and a missing answer are told apart. */
export async function outcomeOf<Reply>(doing: Promise<Reply>): Promise<Outcome<Reply>> {
  try {
    const reply = await doing
    const {success = reply !== false, message} = Object(reply) as {success?: boolean; message?: string}
    return success ? {isDone: true, reply} : {isDone: false, ending: 'refused', message}
  } catch (error) {
    if (error instanceof NoAnswer) {
      const ending = error.kind === 'unsent' || error.kind === 'unread' ? 'unsent' : 'unknown'
      return {isDone: false, ending, message: error.message}
    }
    if (error instanceof Withdrawn) return {isDone: false, ending: 'withdrawn'}
    noteCause(error)
    if (error instanceof Refused) return {isDone: false, ending: 'refused', message: error.message, title: error.title}
    return {isDone: false, ending: 'refused', reason: forbidden(error)}
  }
}
