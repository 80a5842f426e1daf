import assert from 'node:assert/strict'
import {copyFileSync, mkdirSync, readFileSync, writeFileSync} from 'node:fs'
import {join} from 'node:path'
import {test} from 'node:test'
import {signInWithEmailAndPassword} from 'firebase/auth'
import type {OutboxMessage} from './api/contract.ts'
import {Tree} from './database/tree.ts'
import {WriteAheadLog} from './database/writeAheadLog.ts'
import type {StoredAccount} from './processor/store.ts'
import demo from './seeds/demo.ts'
import {accounts, type Person, password, uidOf} from './seeds/people.ts'
import {startServer} from './start.ts'
import {connect, openServer} from './testClient.ts'

const appID = 'RiverbendRowing'
const endpointPrefix = 'stripe-connected-account'

/** Counts everything that a request must create exactly once. */
function countAll(data: string) {
  const records = new Tree()
  new WriteAheadLog(join(data, 'records.log'), records).close()
  const all = Object.values((records.get('connectedAccounts') ?? {}) as Record<string, StoredAccount>)
  const {invoices = {}, charges = {}, subscriptions = {}, sessions = {}} = all.find(one => one.appID === appID) ?? {}
  return {
    bills: Object.keys(invoices).length,
    charges: Object.keys(charges).length,
    subscriptions: Object.keys(subscriptions).length,
    orders: Object.values(sessions).filter(({order}) => order).length,
    messages: Object.keys(records.get(`apps/${appID}/users/${uidOf('nora')}/notifications/all`) ?? {}).length,
    emails: Object.values((records.get('outbox') ?? {}) as Record<string, OutboxMessage>).filter(
      ({to}) => to === accounts.nora.email,
    ).length,
  }
}
type Counts = ReturnType<typeof countAll>

test('retries after the server was killed create everything exactly once', async context => {
  const first = await openServer({seed: demo})
  context.after(() => first.close())
  const signIn = async (person: Person) => {
    const {user} = await signInWithEmailAndPassword(connect(first.origin).auth, accounts[person].email, password)
    return user.getIdToken()
  }
  const tokens = {dan: await signIn('dan'), nora: await signIn('nora')}
  // The part of the key after the point counts the user's attempts. A repeated request has the same key.
  const requestAt =
    (origin: string) => async (person: keyof typeof tokens, endpoint: string, body: object, key: string) => {
      const response = await fetch(`${origin}/api/${endpoint}`, {
        method: 'POST',
        headers: {authorization: `Bearer ${tokens[person]}`, 'idempotency-key': `${key}.1`},
        body: JSON.stringify({databaseAppID: appID, ...body}),
      })
      const reply = await response.json()
      assert.equal(reply.success, true, reply.message)
      return reply
    }
  const submitAt = (origin: string) => async (page: string, form: Record<string, string>) => {
    const url = origin + new URL(page).pathname
    const {status} = await fetch(url, {method: 'POST', body: new URLSearchParams(form), redirect: 'manual'})
    assert.equal(status, 303)
  }

  // Dan runs the club, and Nora rows there.
  const requestAtFirst = requestAt(first.origin)
  const cardPage = await requestAtFirst('nora', `${endpointPrefix}-create-customer-portal-session`, {}, 'card page')
  await submitAt(first.origin)(cardPage.customerPortalSessionURL, {add: 'card'})
  const toNora = {userID: uidOf('nora'), collection_method: 'charge_automatically'}
  const oar = {...toNora, invoiceItems: [{type: 'custom', amount: 2500, description: 'Oar'}]}
  await requestAtFirst(
    'dan',
    `${endpointPrefix}-create-invoice`,
    {...oar, collection_method: 'send_invoice'},
    'open bill',
  )
  const [{id: invoiceId}] = (await requestAtFirst('nora', `${endpointPrefix}-fetch-invoices`, {}, 'bills')).invoices
  const plan = {...toNora, subscriptionItems: [{type: 'product', priceId: 'price_boathouse', quantity: 1}]}
  const buyer = {name: 'Nora', email: accounts.nora.email, card: 'card'}
  const address = {line1: 'Mill Lane 1', city: 'Riverbend', state: 'VT', postal_code: '05000', quantity: '2'}

  const cases: [name: string, action: (origin: string) => Promise<unknown>, added: Partial<Counts>][] = [
    [
      'a bill',
      origin => requestAt(origin)('dan', `${endpointPrefix}-create-invoice`, oar, 'bill'),
      {bills: 1, charges: 1, messages: 1},
    ],
    [
      'a subscription',
      origin => requestAt(origin)('dan', `${endpointPrefix}-create-subscription`, plan, 'plan'),
      {subscriptions: 1, bills: 1, charges: 1, messages: 1},
    ],
    [
      'a payment',
      origin => requestAt(origin)('nora', `${endpointPrefix}-pay-invoice`, {invoiceId}, 'payment'),
      {charges: 1},
    ],
    [
      'a purchase',
      async origin => {
        const session = await requestAt(origin)(
          'nora',
          `${endpointPrefix}-create-checkout-session`,
          {productID: 'prod_jersey', questionResponses: {Size: 'M'}},
          'purchase',
        )
        await submitAt(origin)(session.checkoutSessionURL, {...buyer, ...address})
      },
      {orders: 1, charges: 1},
    ],
    [
      'a notification',
      origin =>
        requestAt(origin)(
          'dan',
          'send-push-notification',
          {title: 'Regatta', deliveryMethod: {email: true}},
          'regatta',
        ),
      {messages: 1, emails: 1},
    ],
  ]
  const log = join(first.data, 'records.log')
  for (const [name, action, added] of cases) {
    const before = countAll(first.data)
    const start = readFileSync(log).length
    await action(first.origin)
    const logContent = readFileSync(log)
    const ends = [start]
    for (let end = logContent.indexOf('\n', start); end >= 0; end = logContent.indexOf('\n', end + 1))
      ends.push(end, end + 1)
    // A killed server can leave a log that ends after any of these lines, with or without the line break. Start a
    // server with each such log, and retry.
    for (const end of ends) {
      const data = join(first.data, `${name} ${end}`)
      mkdirSync(data)
      writeFileSync(join(data, 'records.log'), logContent.subarray(0, end))
      // `server.log` contains the accounts with which people sign in.
      copyFileSync(join(first.data, 'server.log'), join(data, 'server.log'))
      const server = await startServer({data})
      await action(server.origin).finally(() => server.close())
      const after = countAll(data)
      const expected = Object.entries(before).map(([kind, count]) => [kind, count + (added[kind as keyof Counts] ?? 0)])
      assert.deepEqual(after, Object.fromEntries(expected), `${name}, killed after ${end - start} bytes`)
    }
  }
})
