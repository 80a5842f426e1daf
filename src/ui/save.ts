import {type Failure, outcomeOf} from '#/core/outcomes'
import {busyWhile} from '#/device/leaving'
import {Util} from '#/services/Util'

type Options = {
  title?: string
  /** Told when the server gives no reason of its own. */
  sentence?: string
  /** Gives the person back what they had typed, and takes them back to it. */
  undo?: (failure: Failure) => void
}

/**
 * Takes the promise of a `Database` operation and tells the person when it was refused, and when nobody knows whether it
 * was done: trying again does it once all the same. Gives the reply, true where there is none, or false; `undo` hears
 * how it ended. A screen may say its thanks meanwhile and takes them back in `undo`. Plain writes wait for the internet
 * while a phone is offline, so nobody waits for those.
 */
export function save<Reply extends object | string>(saving: Promise<Reply>, options?: Options): Promise<Reply | false>
export function save(saving: Promise<unknown>, options?: Options): Promise<boolean>
export async function save(
  saving: Promise<unknown>,
  {title = 'Uh oh! 😕', sentence = "We couldn't save that. Please try again.", undo}: Options = {},
) {
  const outcome = await outcomeOf(busyWhile(saving))
  if (outcome.isDone) return outcome.reply ?? true
  undo?.(outcome)
  const {ending, message} = outcome
  Util.alert(ending === 'unknown' ? 'Did it work? 🤔' : title, message || sentence)
  return false
}

/** How long somebody watches a plain write of the database, in ms. Without internet it would be for ever. */
const patience = 5000

/**
 * The same for plain writes: after some seconds without internet the person learns that theirs is kept, and goes on.
 * A refusal that comes later is still told.
 */
export async function saveOrKeep(saving: Promise<unknown>, options?: Options): Promise<boolean | 'kept'> {
  let timer: ReturnType<typeof setTimeout> | undefined
  const isKept = new Promise<'kept'>(resolve => {
    timer = setTimeout(resolve, patience, 'kept')
  })
  const ending = await Promise.race([save(saving, options).then(Boolean), isKept])
  clearTimeout(timer)
  if (ending === 'kept') {
    Util.alert("You're offline", "We'll save this as soon as the connection is back, if the app stays open.")
  }
  return ending
}
