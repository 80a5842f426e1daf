import type {BillRequest, KeyedRequest} from '#/core/billing'
import {NoResponseError, RefusedError} from '#/core/outcomes'
import {Database} from '#/services/Database'
import {billAccount} from './billAccounts'
import {withIdempotencyKeys} from './billingRun'

jest.mock('#/services/Database', () => ({Database: {}}))

const request = (kind: BillRequest['kind'], key = '', quantity = 1): KeyedRequest => ({
  kind,
  key,
  about: `${quantity} of ${kind}`,
  items: [{type: 'product', priceId: 'price', quantity}],
  options: {},
})
// Idempotency keys are "<id>.<attempt>": the next attempt after `s.1` has the key `s.2`.
const subscription = request('subscription', 's.1')
const invoice = request('invoice', 'i.1')

/** Bills one account. `replies` are the server's replies by idempotency key. All other requests succeed. */
async function billNora(requests: KeyedRequest[], replies: Record<string, Error | object> = {}) {
  const sentKeys: string[] = []
  const respond = async (...[, , , options, {key}]: [unknown, unknown, unknown, unknown, {key: string}]) => {
    // Requests must name their app: the admin may have opened another one since the run began.
    expect(options).toHaveProperty('databaseAppID', 'school')
    sentKeys.push(key)
    const reply = replies[key] ?? {success: true, subscription: {}}
    if (reply instanceof Error) throw reply
    return reply
  }
  Object.assign(Database, {
    stripeConnectedAccountCreateInvoice: respond,
    stripeConnectedAccountCreateSubscription: (
      user: unknown,
      items: unknown,
      options: unknown,
      keyOption: {key: string},
    ) => respond(user, items, [], options, keyOption),
  })
  const {created, outdated, isPaymentRefused, failure} = await billAccount('school', 'nora', requests)
  const keys = (requests: KeyedRequest[]) => requests.map(({key}) => key).join(' ')
  return {
    sent: sentKeys.join(' '),
    created: keys(created),
    ...(outdated.length > 0 && {outdated: keys(outdated)}),
    ...(isPaymentRefused && {isRefused: isPaymentRefused}),
    ...failure,
  }
}

const noResponse = new NoResponseError('retrySafe')
const refusal = {success: false, message: 'No card'}
/** The reply if the server had already carried out an earlier attempt, and therefore ignored the new one. */
const earlierDone = {success: true, isEarlierDone: true}

test('bills an account in order, stops at the first failure, and reports requests without a response', async () => {
  expect(await billNora([subscription, invoice])).toEqual({sent: 's.1 i.1', created: 's.1 i.1'})
  expect(await billNora([subscription, invoice], {'s.1': refusal})).toEqual({
    sent: 's.1',
    created: '',
    message: 'No card',
  })
  expect(await billNora([subscription], {'s.1': {success: true}})).toMatchObject({
    message: 'Failed to create subscription',
  })
  expect(await billNora([invoice], {'i.1': new RefusedError()})).toMatchObject({message: 'Failed to create invoice'})
  expect(await billNora([subscription, invoice], {'i.1': noResponse})).toMatchObject({
    created: 's.1',
    unanswered: [invoice],
  })
  expect(await billNora([invoice], {'i.1': new NoResponseError('notSent')})).not.toHaveProperty('unanswered')
})

test('an invoice exists even if its payment was refused, and the refusal is reported', async () => {
  const replies = {'i.1': {success: true, isRefused: true}, 's.1': {success: true, subscription: {status: 'past_due'}}}
  for (const one of [invoice, subscription]) {
    expect(await billNora([one], replies)).toEqual({sent: one.key, created: one.key, isRefused: true})
  }
})

test('a request without a response is sent again with its changes, or canceled if no longer wanted', async () => {
  // The second argument of `withIdempotencyKeys` contains the requests that got no response.
  const both = withIdempotencyKeys([request('subscription', '', 2), request('invoice')], [subscription])
  expect(both).toMatchObject([{key: 's.2'}, {key: expect.stringMatching(/^\w{26}\.1$/)}])
  expect(await billNora(both, {'s.2': earlierDone})).toMatchObject({
    created: expect.stringMatching(/^s\.1 /),
    outdated: 's.1',
  })

  // The subscription is no longer wanted: the request without items cancels it.
  const invoiceOnly = withIdempotencyKeys([request('invoice')], [subscription])
  expect(invoiceOnly).toMatchObject([{key: 's.2', items: []}, {kind: 'invoice'}])
  expect(await billNora(invoiceOnly, {'s.2': refusal})).toMatchObject({created: invoiceOnly[1]?.key})
  expect(await billNora(invoiceOnly, {'s.2': earlierDone})).toMatchObject({outdated: 's.1'})
  expect(await billNora(invoiceOnly, {'s.2': noResponse})).toMatchObject({created: '', unanswered: [invoiceOnly[0]]})

  // The server refuses the subscription, so the invoice isn't sent again. But its first attempt may have been carried
  // out, so the invoice still counts as unanswered.
  const subscriptionAndInvoice = withIdempotencyKeys([request('subscription'), request('invoice')], [invoice])
  const subscriptionKey = subscriptionAndInvoice[0]?.key ?? ''
  expect(await billNora(subscriptionAndInvoice, {[subscriptionKey]: refusal})).toMatchObject({
    unanswered: [{key: 'i.2'}],
  })
})

test('the server tells which of several versions was carried out', async () => {
  const second = withIdempotencyKeys([request('invoice', '', 2)], [invoice])
  const third = withIdempotencyKeys([request('invoice', '', 1)], second)
  // `press` is the number of the attempt that was carried out.
  expect(await billNora(third, {'i.3': {...earlierDone, press: 2}})).toMatchObject({created: 'i.2', outdated: 'i.2'})
  const isRefused = true
  expect(await billNora(third, {'i.3': {...earlierDone, press: 1, isRefused}})).toEqual({
    sent: 'i.3',
    created: 'i.1',
    isRefused,
  })
})
