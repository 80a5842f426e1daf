import {type Failure, outcomeOf} from '#/core/outcomes'
import {stalledSince} from '#/core/pendingRequests'
import {blockUnloadWhile} from '#/device/blockUnloadWhile'
import {Util} from '#/services/Util'

/** How long a write may wait without a connection before people are told so, in ms. */
const timeout = 5000
let lastAlertAt = 0

/** Says that changes are waiting for a connection, once until all have been sent. Tells whether any are. */
function alertIfWaiting() {
  const since = stalledSince()
  if (since === undefined || performance.now() - since < timeout) return false
  if (since >= lastAlertAt) {
    lastAlertAt = performance.now()
    Util.alert("You're offline", "We'll save this as soon as the connection is back, if the app stays open.")
  }
  return true
}

/** For screens that say themselves how saving ended: only adds the alert that it waits for a connection. */
export function watched<Reply>(saving: Promise<Reply>, onKept?: () => void) {
  const timer = setInterval(() => {
    if (!alertIfWaiting()) return
    clearInterval(timer)
    onKept?.()
  }, 1000)
  return blockUnloadWhile(saving).finally(() => clearInterval(timer))
}

type Options = {
  title?: string
  /** Shown when the server gives no reason. */
  sentence?: string
  /** Gives the person back what they had typed, and takes them back to it. */
  undo?: (failure: Failure) => void
  /** Called when the person has been told that it waits for a connection. */
  onKept?: () => void
}

/**
 * Takes the promise of a `Database` operation and tells the person when it was refused, when the server did it with a
 * remark, and when nobody knows whether it was done: trying again does it once all the same. Gives the reply, true where there is none, or false; `undo` hears
 * how it ended. A screen may say its thanks meanwhile and takes them back in `undo`. Plain writes wait for the internet
 * while a phone is offline, which people are told after some seconds.
 */
export function save<Reply extends object | string>(saving: Promise<Reply>, options?: Options): Promise<Reply | false>
export function save(saving: Promise<unknown>, options?: Options): Promise<boolean>
export async function save(saving: Promise<unknown>, {title = 'Uh oh! 😕', sentence, undo, onKept}: Options = {}) {
  const outcome = await outcomeOf(watched(saving, onKept))
  if (outcome.isDone) {
    const {success, message: remark} = Object(outcome.reply)
    if (success && remark) Util.alert('Heads up!', remark)
    return outcome.reply ?? true
  }
  undo?.(outcome)
  const {
    ending: result,
    title: ownTitle = title,
    message,
    reason = "We couldn't save that. Please try again.",
  } = outcome
  if (result === 'canceled') return false
  Util.alert(result === 'unknown' ? 'Did it work? 🤔' : ownTitle, message || sentence || reason)
  return false
}

/** Like `save`, but resolves with "kept" when the change waits for a connection. A later refusal is still shown. */
export const saveOrKeep = (saving: Promise<unknown>) =>
  new Promise<boolean | 'kept'>(resolve => {
    void save(saving, {onKept: () => resolve('kept')}).then(reply => resolve(Boolean(reply)))
  })
