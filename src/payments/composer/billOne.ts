import {type Outcome, outcomeOf} from '#/core/outcomes'
import {firstPress, isFirstPress, nextPress} from '#/core/presses'
import {sleep} from '#/core/sleep'
import type {Bill, BillingRun, BillRequest, KeyedRequest} from '#/data/billingRuns'
import {subscriptionState} from '#/money/states'
import {Database} from '#/services/Database'

export type Billed = {
  /** What the account has now. */
  made: KeyedRequest[]
  /** What of it is an earlier version: its later changes weren't carried out. */
  outdated: KeyedRequest[]
  /** Something of it was to be charged at once, and was refused. */
  isRefused: boolean
  failure?: {
    message: string
    /** Nobody knows whether these were carried out. */
    unanswered?: KeyedRequest[]
  }
}

const nextVersion = ({earlier = [], ...sent}: KeyedRequest, next: BillRequest): KeyedRequest => ({
  ...next,
  key: nextPress(sent.key),
  earlier: [...earlier, sent],
})

/**
 * Gives each request its key. It takes the place of what nobody answered yet. What isn't wanted any more is taken back:
 * without items nothing is made, and the server says whether it had been.
 */
export function keyed(requests: BillRequest[], unanswered: KeyedRequest[] = []): KeyedRequest[] {
  const dropped = unanswered.filter(({kind}) => !requests.some(request => request.kind === kind))
  return [
    ...dropped.map(request => nextVersion(request, {...request, items: []})),
    ...requests.map(request => {
      const sent = unanswered.find(({kind}) => kind === request.kind)
      return sent ? nextVersion(sent, request) : {...request, key: firstPress()}
    }),
  ]
}

async function ask(databaseAppID: string, userID: string, {key, ...request}: KeyedRequest) {
  const options = {...request.options, databaseAppID}
  if (request.kind === 'invoice') {
    return outcomeOf(Database.stripeConnectedAccountCreateInvoice(userID, request.items, [], options, {key}))
  }
  const asking = Database.stripeConnectedAccountCreateSubscription(userID, request.items, options, {key})
  const outcome = await outcomeOf(asking)
  if (!outcome.isDone) return outcome
  const {isEarlierDone, subscription, subscriptions, message} = outcome.reply
  const isRefused = subscription && subscriptionState(subscription) === 'late'
  if (isEarlierDone || subscription || subscriptions?.length) {
    return {isDone: true, reply: {isEarlierDone, isRefused}} as const
  }
  return {isDone: false, ending: 'refused', message} as const
}

type Made = {version: KeyedRequest; isRefused?: boolean}

/** Asks for it, and tells which version of it the account has now. */
async function make(databaseAppID: string, userID: string, request: KeyedRequest): Promise<Outcome<Made>> {
  const outcome = await ask(databaseAppID, userID, request)
  if (!outcome.isDone) return outcome
  const {isEarlierDone, isRefused} = outcome.reply
  if (!isEarlierDone) return {isDone: true, reply: {version: request, isRefused}}
  const [first = request, ...later] = request.earlier ?? []
  // The server repeats its answer to the press that it carried out. Nothing comes of the others any more.
  for (const version of later) {
    const known = await ask(databaseAppID, userID, version)
    if (known.isDone && !known.reply.isEarlierDone) {
      return {isDone: true, reply: {version, isRefused: known.reply.isRefused}}
    }
    if (!known.isDone && known.ending !== 'refused') return {...known, ending: 'unknown'}
  }
  return {isDone: true, reply: {version: first}}
}

const content = ({items, options}: KeyedRequest) => JSON.stringify([items, options])

/** Makes what one account is billed, the subscription before the bill, and stops when something fails. */
export async function billOne(databaseAppID: string, {userID, requests}: Bill): Promise<Billed> {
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

type Options = {
  /** Takes the bills back instead of making them. */
  isGivenUp?: boolean
  /** Called for each account as soon as it is done or has failed. */
  tell?: (place: number, billed: Billed) => void
}

/** Between two accounts, in ms: hundreds that begin in the same moment would hold up the screen. */
const step = 5

/** Bills all accounts at once. The device keeps each bill until it is known how that went. */
export async function billAll(bills: Bill[], run: BillingRun, {isGivenUp, tell}: Options = {}) {
  await run.keep(bills)
  const outcomes = await Promise.all(
    bills.map(async (bill, place) => {
      await sleep(step * place)
      const requests = isGivenUp ? keyed([], bill.requests) : bill.requests
      const billed = await billOne(run.databaseAppID, {...bill, requests})
      tell?.(place, billed)
      return billed
    }),
  )
  await run.keep(bills.filter((_, place) => outcomes[place]?.failure?.unanswered))
  return outcomes
}
