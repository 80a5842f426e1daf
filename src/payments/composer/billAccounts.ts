import type {KeyedRequest, PendingBill} from '#/core/billing'
import {isFirstAttempt} from '#/core/idempotencyKey'
import {type Outcome, outcomeOf} from '#/core/outcomes'
import {sleep} from '#/core/sleep'
import {subscriptionState} from '#/money/states'
import {Database} from '#/services/Database'
import type {BillingResult} from './billingRun'

/**
 * Sends a request. If the server had already carried out an earlier attempt, the reply contains `isEarlierDone`, and
 * the number of that attempt as `press`.
 */
async function sendRequest(databaseAppID: string, userID: string, {key, ...request}: KeyedRequest) {
  const options = {...request.options, databaseAppID}
  if (request.kind === 'invoice') {
    // `[]`: products can be passed separately, but `items` already contains them.
    return outcomeOf(Database.stripeConnectedAccountCreateInvoice(userID, request.items, [], options, {key}))
  }
  const pendingReply = Database.stripeConnectedAccountCreateSubscription(userID, request.items, options, {key})
  const outcome = await outcomeOf(pendingReply)
  if (!outcome.isDone) return outcome
  const {isEarlierDone, press, subscription, subscriptions, message} = outcome.reply
  // Whether the payment was refused. The subscription was created anyway.
  const isRefused = subscription && subscriptionState(subscription) === 'overdue'
  if (isEarlierDone || subscription || subscriptions?.length) {
    return {isDone: true, reply: {isEarlierDone, press, isRefused}} as const
  }
  return {isDone: false, ending: 'refused', message} as const
}

type CreatedVersion = {version: KeyedRequest; isRefused?: boolean}

/** Sends a request. Returns the version that was carried out: this one, or an earlier one that had got no response. */
async function sendAndFindVersion(
  databaseAppID: string,
  userID: string,
  request: KeyedRequest,
): Promise<Outcome<CreatedVersion>> {
  const outcome = await sendRequest(databaseAppID, userID, request)
  if (!outcome.isDone) return outcome
  const {isEarlierDone, press = 1, isRefused} = outcome.reply
  const version = (isEarlierDone && request.earlier?.[press - 1]) || request
  return {isDone: true, reply: {version, isRefused}}
}

const content = ({items, options}: KeyedRequest) => JSON.stringify([items, options])

/**
 * Sends the requests for one account in order, the subscription before the invoice, and stops at the first failure.
 *
 * A request without items is sent to stop an earlier request that got no response:
 * - If the server has already carried out the earlier one, nothing is undone, and the earlier one is in `created`.
 * - Otherwise the server refuses the request without items, which isn't a failure. If the earlier one arrives later, it
 *   is refused, too.
 */
export async function billAccount(
  databaseAppID: string,
  userID: string,
  requests: KeyedRequest[],
): Promise<BillingResult> {
  const created: KeyedRequest[] = []
  const outdated: KeyedRequest[] = []
  let isRefused = false
  for (const [index, request] of requests.entries()) {
    const outcome = await sendAndFindVersion(databaseAppID, userID, request)
    if (outcome.isDone) {
      const {version} = outcome.reply
      created.push(version)
      if (content(version) !== content(request)) outdated.push(version)
      isRefused ||= Boolean(outcome.reply.isRefused)
    } else if (outcome.ending !== 'refused' || request.items.length > 0) {
      const message = outcome.message || `Failed to create ${request.kind}`
      // The remaining requests aren't sent now. But those that were sent in an earlier attempt may have been carried
      // out.
      const later = requests.slice(index + 1).filter(({key}) => !isFirstAttempt(key))
      const unanswered = outcome.ending === 'unknown' ? [request, ...later] : later
      return {
        created,
        outdated,
        isPaymentRefused: isRefused,
        failure: {message, ...(unanswered.length > 0 && {unanswered})},
      }
    }
  }
  return {created, outdated, isPaymentRefused: isRefused}
}

/** Delay between two accounts, in ms. Starting hundreds at the same moment would block the screen. */
const accountDelay = 5

/**
 * Sends the requests for all accounts in parallel. They are in `unanswered`, since requests count as unanswered until
 * the server replies. `onResult` is called for each account as soon as it has succeeded or failed.
 */
export const billAccounts = (
  databaseAppID: string,
  bills: PendingBill[],
  onResult?: (index: number, result: BillingResult) => void,
) =>
  Promise.all(
    bills.map(async ({account, unanswered = []}, index) => {
      await sleep(accountDelay * index)
      const result = await billAccount(databaseAppID, account.userID, unanswered)
      onResult?.(index, result)
      return result
    }),
  )
