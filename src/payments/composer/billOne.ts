import {outcomeOf} from '#/core/outcomes'
import {sleep} from '#/core/sleep'
import type {Bill, BillingRun, KeyedRequest} from '#/data/billingRuns'
import {Database} from '#/services/Database'

export type Billed = {
  /** What the account has now. */
  made: KeyedRequest[]
  /** What was made is an earlier version, so what was changed since wasn't sent. */
  isEarlier: boolean
  failure?: {
    message: string
    /** Nobody knows whether this was carried out, so it goes first the next time, as it is. */
    open?: KeyedRequest
  }
}

async function sent(databaseAppID: string, userID: string, {key, ...request}: KeyedRequest) {
  const options = {...request.options, databaseAppID}
  if (request.kind === 'invoice') {
    return outcomeOf(Database.stripeConnectedAccountCreateInvoice(userID, request.items, [], options, {key}))
  }
  const asking = Database.stripeConnectedAccountCreateSubscription(userID, request.items, options, {key})
  const outcome = await outcomeOf(asking)
  if (!outcome.isDone || outcome.reply.subscription || outcome.reply.subscriptions?.length) return outcome
  return {isDone: false, ending: 'refused', message: outcome.reply.message} as const
}

const content = ({kind, items, options}: KeyedRequest) => JSON.stringify([kind, items, options])

/**
 * Sends what an account is asked for, one after the other. Of two versions of the same the later one is sent only when
 * the earlier was refused. `isRepeated`: all of it may have been carried out before.
 */
export async function billOne(databaseAppID: string, {userID, requests}: Bill, isRepeated = false): Promise<Billed> {
  const made: KeyedRequest[] = []
  let isEarlier = false
  for (const [place, request] of requests.entries()) {
    const isSame = ({kind}: KeyedRequest) => kind === request.kind
    const done = made.find(isSame)
    if (done) {
      isEarlier ||= content(done) !== content(request)
      continue
    }
    const outcome = await sent(databaseAppID, userID, request)
    if (outcome.isDone) {
      made.push(request)
      continue
    }
    const isRefused = outcome.ending === 'refused'
    if (isRefused && requests.slice(place + 1).some(isSame)) continue
    const isOpen = outcome.ending === 'unknown' || (isRepeated && !isRefused)
    return {
      made,
      isEarlier,
      failure: {message: outcome.message || `Failed to create ${request.kind}`, ...(isOpen && {open: request})},
    }
  }
  return {made, isEarlier}
}

type Options = {
  /** All of it may have been carried out before. */
  isRepeated?: boolean
  /** Hears of each account as soon as it is over. */
  tell?: (place: number, billed: Billed) => void
}

/** Between two accounts, in ms: hundreds that begin in the same moment would hold up the screen. */
const step = 5

/** Bills all accounts at once. Until it is known how one went, it is kept on the device. */
export async function billAll(bills: Bill[], run: BillingRun, {isRepeated, tell}: Options = {}) {
  await run.keep(bills)
  const outcomes = await Promise.all(
    bills.map(async (bill, place) => {
      await sleep(step * place)
      const billed = await billOne(run.databaseAppID, bill, isRepeated)
      tell?.(place, billed)
      return billed
    }),
  )
  await run.keep(bills.filter((_, place) => outcomes[place]?.failure?.open))
  return outcomes
}
