import type {BillingRun, ComposerItem, KeyedRequest} from '#/core/billing'
import {NoResponseError} from '#/core/outcomes'
import {Database} from '#/services/Database'
import {billAccounts} from './billAccounts'
import {type BillingResult, remainingRun, withCancellations, withNewRequests} from './billingRun'

let mockCodes = 0
jest.mock('#/core/random', () => ({generateRandomCode: () => `act${++mockCodes}`}))
jest.mock('#/core/sleep', () => ({sleep: async () => {}}))
jest.mock('#/services/Database', () => ({Database: {}}))

const lessons: ComposerItem = {
  type: 'product',
  productId: 'lessons',
  priceId: 'price',
  name: 'Lessons',
  amount: 28,
  quantity: 1,
  image: null,
  subscriptionInterval: 'week',
}
const trip: ComposerItem = {type: 'custom', amount: '20', description: 'Trip'}
const account = (userID: string) => ({type: 'user', userID, name: userID}) as const
const initialRun: BillingRun = {
  draft: {
    items: [lessons, trip],
    coupon: null,
    collectionMethod: 'send_invoice',
    daysUntilDue: 30,
    toBePaidOutOfBand: false,
    start: null,
    end: null,
  },
  bills: [{account: account('Nora')}, {account: account('Sam')}],
}

/**
 * The unanswered requests of each account with the number of their attempt, like "Sam: subscription.1 invoice.1". "no"
 * stands before requests without items.
 */
const requestsIn = ({bills}: BillingRun) =>
  bills.map(({account, unanswered = []}) => {
    const sent = unanswered.map(({kind, key, items}) => `${items.length > 0 ? '' : 'no '}${kind}.${key.split('.')[1]}`)
    return [`${account.name}:`, ...sent].join(' ')
  })

/**
 * The result for an account if the first `count` requests are carried out. The next one gets no response (`isLost`) or
 * is refused.
 */
const resultAfter = (count: number, unanswered: KeyedRequest[] = [], isLost = true): BillingResult => ({
  created: unanswered.slice(0, count),
  outdated: [],
  isPaymentRefused: false,
  ...(count < unanswered.length && {failure: {message: '', ...(isLost && {unanswered: unanswered.slice(count)})}}),
})
const runAfter = (run: BillingRun, counts: number[], isLost?: boolean) =>
  remainingRun(
    run,
    run.bills.map(({unanswered}, index) => resultAfter(counts[index] ?? 0, unanswered, isLost)),
  )

test('each new attempt at a billing run creates only the bills that are still missing', () => {
  const first = withNewRequests(initialRun)
  expect(requestsIn(first)).toEqual(['Nora: subscription.1 invoice.1', 'Sam: subscription.1 invoice.1'])

  // Only Sam's subscription was created. The other requests are unanswered.
  const second = withNewRequests(runAfter(first, [0, 1]))
  expect(second.draft.items).toHaveLength(2)
  expect(requestsIn(second)).toEqual(['Nora: subscription.2 invoice.2', 'Sam: invoice.2'])

  // Now both accounts have the subscription, and only the remaining items are left in the draft.
  const remaining = runAfter(second, [1, 0])
  expect(remaining).toMatchObject({isRest: true, draft: {items: [trip]}})
  expect(requestsIn(withNewRequests(remaining))).toEqual(['Nora: invoice.3', 'Sam: invoice.3'])
  expect(runAfter(withNewRequests(remaining), [1, 1]).bills).toEqual([])
})

test('accounts that were refused stay in the run and get new idempotency keys', () => {
  const remaining = runAfter(withNewRequests(initialRun), [2, 0], false)
  expect(remaining).toMatchObject({draft: initialRun.draft, bills: [{account: {name: 'Sam'}, unanswered: undefined}]})
  expect(requestsIn(withNewRequests(remaining))).toEqual(['Sam: subscription.1 invoice.1'])
})

test('canceling a run replaces its unanswered requests by requests without items, which create nothing', () => {
  const run = withNewRequests(initialRun)
  const [canceledBill] = withCancellations(run).bills
  expect(requestsIn({...run, bills: canceledBill ? [canceledBill] : []})).toEqual([
    'Nora: no subscription.2 no invoice.2',
  ])
  expect(canceledBill?.unanswered?.map(({earlier}) => earlier?.[0]?.key)).toEqual(
    run.bills[0]?.unanswered?.map(({key}) => key),
  )
})

/** State of a pseudo-random generator, which returns the same numbers in each test run. */
let randomState = 1
function chance(probability: number) {
  randomState = (randomState * 48271) % 2147483647
  return randomState / 2147483647 < probability
}

/**
 * A server that carries out at most one attempt of each request. Sometimes it refuses one, or the response gets lost.
 * Returns a list of everything that it has created.
 */
function openServer(isLost: () => boolean) {
  const created: string[] = []
  const latestAttempts = new Map<string, {attempt: number; isDone: boolean}>()
  const handle = (item: string, hasItems: boolean, key: string) => {
    const [id = '', number] = key.split('.')
    const attempt = Number(number)
    const earlier = latestAttempts.get(id)
    // `press` is the number of the attempt that was carried out.
    if (earlier?.isDone)
      return {success: true, subscription: {}, isEarlierDone: attempt !== earlier.attempt, press: earlier.attempt}
    if (earlier && attempt <= earlier.attempt) return {success: false}
    const isDone = hasItems && chance(0.8)
    latestAttempts.set(id, {attempt, isDone})
    if (isDone) created.push(item)
    return {success: isDone, subscription: {}}
  }
  const respond = async (...request: Parameters<typeof handle>) => {
    if (isLost()) throw new NoResponseError('retrySafe')
    const reply = handle(...request)
    if (isLost()) throw new NoResponseError('retrySafe')
    return reply
  }
  type Keyed = {key: string}
  Object.assign(Database, {
    stripeConnectedAccountCreateInvoice: (uid: string, items: object[], _: unknown, _options: unknown, {key}: Keyed) =>
      respond(`${uid} trip`, items.length > 0, key),
    stripeConnectedAccountCreateSubscription: (uid: string, items: object[], _: unknown, {key}: Keyed) =>
      respond(`${uid} lessons`, items.length > 0, key),
  })
  return created
}

test('every account gets everything once, even if responses are lost and the app is closed', async () => {
  for (let round = 0; round < 1000; round++) {
    let attempts = 0
    // The connection improves over time.
    const created = openServer(() => chance(0.5 / attempts))
    let run = initialRun
    while (run.bills.length > 0 && attempts++ < 100) {
      // The admin may correct the invoice before the next attempt.
      const items = run.draft.items.map(item =>
        item.type === 'custom' && chance(0.2) ? {...trip, amount: '25'} : item,
      )
      const sent = withNewRequests({...run, draft: {...run.draft, items}})
      const outcomes = await billAccounts('school', sent.bills)
      // If the app was closed meanwhile, it knows only what it has sent.
      run = chance(0.2) ? sent : remainingRun(sent, outcomes)
    }
    expect(created.toSorted()).toEqual(['Nora lessons', 'Nora trip', 'Sam lessons', 'Sam trip'])
  }
})
