import {type Failure, outcomeOf} from '#/core/outcomes'
import {databaseStalledSince} from '#/core/pendingRequests'
import {blockUnloadWhile} from '#/device/blockUnloadWhile'
import {Util} from '#/services/Util'

/** How long a write may wait for a connection before the user is told, in ms. */
const timeout = 5000
let lastAlertAt = 0

/**
 * Returns whether writes have been waiting for a connection for too long. Also tells the user, once for each
 * interruption.
 */
function alertIfWaiting() {
  const since = databaseStalledSince()
  if (since === undefined || performance.now() - since < timeout) return false
  if (since >= lastAlertAt) {
    lastAlertAt = performance.now()
    Util.alert("You're offline", "We'll save this as soon as the connection is back, if the app stays open.")
  }
  return true
}

/**
 * Tells the user if the change is waiting for a connection, and shows no other alerts. Screens that show errors
 * themselves call this instead of `save`.
 */
export function withOfflineAlert<Reply>(saving: Promise<Reply>, onQueued?: () => void) {
  const timer = setInterval(() => {
    if (!alertIfWaiting()) return
    clearInterval(timer)
    onQueued?.()
  }, 1000)
  return blockUnloadWhile(saving).finally(() => clearInterval(timer))
}

type Options = {
  title?: string
  /** Shown if the failure has no message of its own. */
  errorMessage?: string
  /**
   * Called if the operation failed or was cancelled, or if its outcome is unknown. Should restore what the user had
   * entered, and show it again.
   */
  undo?: (failure: Failure) => void
  /** Called when the user has been told that the change is waiting for a connection. */
  onQueued?: () => void
}

/**
 * Waits for the promise of a `Database` operation: usually a write, but also requests that store nothing, such as
 * opening a payment page. Shows an alert in these cases:
 * - The operation was refused or failed.
 * - It succeeded, but the server added a remark.
 * - Nobody knows whether it succeeded, since there was no response. The alert says whether a retry is safe.
 * - It is still waiting for a connection after some seconds. Database writes do that while a phone is offline.
 *
 * Resolves to the reply, to true if there is none, or to false if the operation didn't succeed. A screen may show
 * success at once, and take that back in `undo`.
 */
export function save<Reply extends object | string>(saving: Promise<Reply>, options?: Options): Promise<Reply | false>
export function save(saving: Promise<unknown>, options?: Options): Promise<boolean>
export async function save(
  saving: Promise<unknown>,
  {title = 'Uh oh! 😕', errorMessage, undo, onQueued}: Options = {},
) {
  const outcome = await outcomeOf(withOfflineAlert(saving, onQueued))
  if (outcome.isDone) {
    const {success, message: remark} = Object(outcome.reply)
    if (success && remark) Util.alert('Heads up!', remark)
    return outcome.reply ?? true
  }
  undo?.(outcome)
  const {ending, title: ownTitle = title, message, reason = "We couldn't save that. Please try again."} = outcome
  if (ending === 'canceled') return false
  Util.alert(ending === 'unknown' ? 'Did it work? 🤔' : ownTitle, message || errorMessage || reason)
  return false
}

/** Like `save`, but resolves with "queued" when the change waits for a connection. A later refusal is still shown. */
export const saveOrQueue = (saving: Promise<unknown>) =>
  new Promise<boolean | 'queued'>(resolve => {
    void save(saving, {onQueued: () => resolve('queued')}).then(reply => resolve(Boolean(reply)))
  })
