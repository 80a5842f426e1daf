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
const pay = 'stripe-connected-account'

/** Counts everything that must exist exactly once. */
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
  const askAt =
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
  const ask = askAt(first.origin)
  const portal = await ask('nora', `${pay}-create-customer-portal-session`, {}, 'portal')
  await submitAt(first.origin)(portal.customerPortalSessionURL, {add: 'card'})
  const toNora = {userID: uidOf('nora'), collection_method: 'charge_automatically'}
  const oar = {...toNora, invoiceItems: [{type: 'custom', amount: 2500, description: 'Oar'}]}
  await ask('dan', `${pay}-create-invoice`, {...oar, collection_method: 'send_invoice'}, 'open bill')
  const [{id: invoiceId}] = (await ask('nora', `${pay}-fetch-invoices`, {}, 'bills')).invoices
  const plan = {...toNora, subscriptionItems: [{type: 'product', priceId: 'price_boathouse', quantity: 1}]}
  const buyer = {name: 'Nora', email: accounts.nora.email, card: 'card'}
  const place = {line1: 'Mill Lane 1', city: 'Riverbend', state: 'VT', postal_code: '05000', quantity: '2'}

  const cases: [what: string, act: (origin: string) => Promise<unknown>, more: Partial<Counts>][] = [
    ['a bill', at => askAt(at)('dan', `${pay}-create-invoice`, oar, 'bill'), {bills: 1, charges: 1, messages: 1}],
    [
      'a subscription',
      at => askAt(at)('dan', `${pay}-create-subscription`, plan, 'plan'),
      {subscriptions: 1, bills: 1, charges: 1, messages: 1},
    ],
    ['a payment', at => askAt(at)('nora', `${pay}-pay-invoice`, {invoiceId}, 'payment'), {charges: 1}],
    [
      'a purchase',
      async at => {
        const session = await askAt(at)(
          'nora',
          `${pay}-create-checkout-session`,
          {productID: 'prod_jersey', questionResponses: {Size: 'M'}},
          'purchase',
        )
        await submitAt(at)(session.checkoutSessionURL, {...buyer, ...place})
      },
      {orders: 1, charges: 1},
    ],
    [
      'a notification',
      at => askAt(at)('dan', 'send-push-notification', {title: 'Regatta', deliveryMethod: {email: true}}, 'regatta'),
      {messages: 1, emails: 1},
    ],
  ]
  const log = join(first.data, 'records.log')
  for (const [what, act, more] of cases) {
    const before = countAll(first.data)
    const from = readFileSync(log).length
    await act(first.origin)
    const whole = readFileSync(log)
    const ends = [from]
    for (let end = whole.indexOf('\n', from); end >= 0; end = whole.indexOf('\n', end + 1)) ends.push(end, end + 1)
    for (const end of ends) {
      const data = join(first.data, `${what} ${end}`)
      mkdirSync(data)
      writeFileSync(join(data, 'records.log'), whole.subarray(0, end))
      copyFileSync(join(first.data, 'server.log'), join(data, 'server.log'))
      const server = await startServer({data})
      await act(server.origin).finally(() => server.close())
      const after = countAll(data)
      const expected = Object.entries(before).map(([kind, count]) => [kind, count + (more[kind as keyof Counts] ?? 0)])
      assert.deepEqual(after, Object.fromEntries(expected), `${what}, killed after ${end - from} bytes`)
    }
  }
})
