import type {KeyedRequest, OpenBill} from '#/core/billing'
import {type Outcome, outcomeOf} from '#/core/outcomes'
import {isFirstPress} from '#/core/presses'
import {sleep} from '#/core/sleep'
import {subscriptionState} from '#/money/states'
import {Database} from '#/services/Database'
import type {Billed} from './billingRun'

async function ask(databaseAppID: string, userID: string, {key, ...request}: KeyedRequest) {
  const options = {...request.options, databaseAppID}
  if (request.kind === 'invoice') {
    return outcomeOf(Database.stripeConnectedAccountCreateInvoice(userID, request.items, [], options, {key}))
  }
  const asking = Database.stripeConnectedAccountCreateSubscription(userID, request.items, options, {key})
  const outcome = await outcomeOf(asking)
  if (!outcome.isDone) return outcome
  const {isEarlierDone, press, subscription, subscriptions, message} = outcome.reply
  const isRefused = subscription && subscriptionState(subscription) === 'late'
  if (isEarlierDone || subscription || subscriptions?.length) {
    return {isDone: true, reply: {isEarlierDone, press, isRefused}} as const
  }
  return {isDone: false, ending: 'refused', message} as const
}

type Made = {version: KeyedRequest; isRefused?: boolean}

/** Asks for it, and tells which version of it the account has now. */
async function make(databaseAppID: string, userID: string, request: KeyedRequest): Promise<Outcome<Made>> {
  const outcome = await ask(databaseAppID, userID, request)
  if (!outcome.isDone) return outcome
  const {isEarlierDone, press = 1, isRefused} = outcome.reply
  const version = (isEarlierDone && request.earlier?.[press - 1]) || request
  return {isDone: true, reply: {version, isRefused}}
}

const content = ({items, options}: KeyedRequest) => JSON.stringify([items, options])

/**
 * Makes what one account is billed, the subscription before the bill, and stops when something fails. What is taken back
 * has no items: when it is refused, nothing had come of it, and all is well.
 */
export async function billOne(databaseAppID: string, userID: string, requests: KeyedRequest[]): Promise<Billed> {
  const made: KeyedRequest[] = []
  const outdated: KeyedRequest[] = []
  let isRefused = false
  for (const [place, request] of requests.entries()) {
    const outcome = await make(databaseAppID, userID, request)
    if (outcome.isDone) {
      const {version} = outcome.reply
      made.push(version)
      if (content(version) !== content(request)) outdated.push(version)
      isRefused ||= Boolean(outcome.reply.isRefused)
    } else if (outcome.ending !== 'refused' || request.items.length > 0) {
      const message = outcome.message || `Failed to create ${request.kind}`
      // The later ones aren't sent now, but may have been carried out in an earlier try.
      const later = requests.slice(place + 1).filter(({key}) => !isFirstPress(key))
      const unanswered = outcome.ending === 'unknown' ? [request, ...later] : later
      return {made, outdated, isRefused, failure: {message, ...(unanswered.length > 0 && {unanswered})}}
    }
  }
  return {made, outdated, isRefused}
}

/** Between two accounts, in ms: hundreds that begin in the same moment would hold up the screen. */
const step = 5

/** Sends what was asked for all accounts at once. `tell` hears of each one as soon as it is done or has failed. */
export const billAll = (databaseAppID: string, bills: OpenBill[], tell?: (place: number, billed: Billed) => void) =>
  Promise.all(
    bills.map(async ({account, unanswered = []}, place) => {
      await sleep(step * place)
      const billed = await billOne(databaseAppID, account.userID, unanswered)
      tell?.(place, billed)
      return billed
    }),
  )
