import assert from 'node:assert/strict'
import {test} from 'node:test'
import type {EndpointName} from '#/core/endpoints'
import type {HistoryEntry, Invoice, Subscription, SubscriptionDetails} from '#/core/paymentRecords'
import type {Account} from '../../accounts.ts'
import {sumOf} from '../../money.ts'
import {read} from '../../records.ts'
import {type Person, uidOf} from '../../seeds/people.ts'
import {openSchool} from '../testSchool.ts'

const day = 24 * 3_600_000
const appID = 'RiverbendRowing'

type AfterPrefix<Name> = Name extends `stripe-connected-account-${infer Rest}` ? Rest : never
type Endpoint = AfterPrefix<EndpointName>

type Reply = {
  success?: boolean
  message?: string
  invoices: Invoice[]
  totalUnpaid: number
  allCharges: HistoryEntry[]
  subscriptions: Subscription[]
  subscription: Subscription
  customerPortalSessionURL: string
}

/** Payment methods, as the processor's pages name them. */
type MethodKind = 'card' | 'refusedCard' | 'bank'

/** A rowing club without any invoices yet. Dan manages it, and Nora is a member. */
function openClub() {
  const {context, records, advanceTime, sendRequest, open, runProcessorJobs} = openSchool()
  const request = async (person: Person, endpoint: Endpoint, body = {}, idempotencyKey?: string) => {
    const fullBody = {databaseAppID: appID, ...body}
    return (await sendRequest(
      person,
      `stripe-connected-account-${endpoint}`,
      fullBody,
      idempotencyKey,
    )) as unknown as Reply
  }
  const portal = async () => (await request('nora', 'create-customer-portal-session')).customerPortalSessionURL

  return {
    context,
    records,
    open,
    request,
    account: '/connectedAccounts/acct_riverbend',
    customerID: () => read<string>(records, `/apps/${appID}/users/${uidOf('nora')}/commerce/stripeCustomerID`),
    /** Adds a payment method and makes it Nora's default. */
    addMethod: async (kind: MethodKind) => open(await portal(), {add: kind}),
    chooseMethod: async (method: string) => open(await portal(), {choose: method}),
    createInvoice: (amount: number, body = {}) =>
      request('dan', 'create-invoice', {
        userID: uidOf('nora'),
        invoiceItems: [{type: 'custom', amount, description: 'Oar'}],
        collection_method: 'send_invoice',
        ...body,
      }),
    subscribe: (priceId: string, body = {}) =>
      request('dan', 'create-subscription', {
        userID: uidOf('nora'),
        subscriptionItems: [{type: 'product', priceId, quantity: 1}],
        collection_method: 'charge_automatically',
        ...body,
      }),
    /** Lets some days pass, then runs the processor's background jobs. */
    passDays(days: number) {
      advanceTime(days * day)
      runProcessorJobs()
    },
    invoices: async () => (await request('nora', 'fetch-invoices')).invoices,
    payments: async () => (await request('nora', 'fetch-payment-history')).allCharges,
  }
}

const amountOf = (entry: HistoryEntry) => (entry.type ? entry.total : entry.amount)

test('an invoice goes to the account’s e-mail address, not to the one in the member’s record', async () => {
  const {records, createInvoice, invoices} = openClub()
  records.update({[`/apps/${appID}/users/${uidOf('nora')}/email`]: 'former@example.org'})
  await createInvoice(40)
  assert.equal((await invoices())[0]?.customer_email, 'member@example.org')
})

test('the fees and discounts of an invoice are exact to the cent', async () => {
  const fees = {
    serviceFee: {enabled: true, percent: 0.037, thresholdDollarValue: 10.03},
    achDiscount: {enabled: true, percent: 0.03, thresholdDollarValue: 50},
  }
  const cash = {toBePaidOutOfBand: true}
  const quarter = {discounts: [{coupon: 'quarter'}]}
  const cases: [
    amount: number,
    method: MethodKind | null,
    more: object,
    lines: number[],
    subtotal: number,
    total: number,
  ][] = [
    [1998.9999999999998, null, {}, [1999, 74], 2073, 2073],
    // Fees apply only above the threshold. The amount after the coupon counts.
    [1003, null, {}, [1003], 1003, 1003],
    [1004, null, {}, [1004, 37], 1041, 1041],
    [1300, null, quarter, [1300], 1300, 975],
    // 75 % of $80.50 is $60.38, and 3.7 % of that is $2.23.
    [8050, null, quarter, [8050, 223], 8273, 6261],
    [10_000, 'bank', {}, [10_000, 370, -300], 10_070, 10_070],
    // Payers by cash or check get the service fee back as a discount.
    [10_000, 'bank', cash, [10_000, 370, -370], 10_000, 10_000],
    [5000, 'bank', {}, [5000, 185], 5185, 5185],
    [800, null, {discounts: [{coupon: 'ten'}]}, [800], 800, 0],
  ]
  for (const [amount, method, options, lines, subtotal, total] of cases) {
    const club = openClub()
    club.records.update({
      [`${club.account}/coupons`]: {
        quarter: {id: 'quarter', created: 0, duration: 'once', percent_off: 25, max_redemptions: 1},
        ten: {id: 'ten', created: 0, duration: 'once', amount_off: 1000},
      },
    })
    await club.request('dan', 'update-transaction-service-fees-and-discounts', fees)
    if (method) await club.addMethod(method)
    assert.deepEqual(await club.createInvoice(amount, options), {success: true})
    const [invoice] = await club.invoices()
    const actual = [invoice?.lines?.data?.map(line => line.amount), invoice?.subtotal, invoice?.total]
    assert.deepEqual(actual, [lines, subtotal, total], JSON.stringify([amount, method, options]))
    // This coupon can be redeemed only once.
    if (options === quarter) assert.equal((await club.createInvoice(amount, options)).success, false)
  }
})

test('the amount of an open invoice depends on the current payment method, and outdated amounts are refused', async () => {
  const cases: [firstMethod: MethodKind | null, newMethod: MethodKind, firstTotal: number, total: number][] = [
    ['bank', 'bank', 9700, 9700],
    ['bank', 'card', 9700, 10_000],
    ['card', 'bank', 10_000, 9700],
    [null, 'bank', 10_000, 9700],
  ]
  for (const [firstMethod, newMethod, firstTotal, total] of cases) {
    const club = openClub()
    await club.request('dan', 'update-transaction-service-fees-and-discounts', {
      achDiscount: {enabled: true, percent: 0.03},
    })
    if (firstMethod) await club.addMethod(firstMethod)
    await club.createInvoice(10_000)
    const sums = async () => {
      const [{subtotal, lines, ...bill}] = (await club.invoices()) as [Invoice]
      return [subtotal, bill.total, bill.amount_due + bill.amount_paid, sumOf(lines?.data ?? [])]
    }
    const allAre = (sum: number) => [sum, sum, sum, sum]
    assert.deepEqual(await sums(), allAre(firstTotal))
    await club.addMethod(newMethod)
    assert.deepEqual(await sums(), allAre(total))
    assert.equal((await club.request('dan', 'fetch-invoice-analytics')).totalUnpaid, total)
    const [{id: invoiceId}] = (await club.invoices()) as [Invoice]
    if (firstTotal !== total) {
      assert.equal((await club.request('nora', 'pay-invoice', {invoiceId, amount: firstTotal})).success, false)
      assert.equal((await club.request('dan', 'mark-invoice-paid', {invoiceId, amount: firstTotal})).success, false)
    }
    await club.request('nora', 'pay-invoice', {invoiceId, amount: total})
    assert.deepEqual(await sums(), allAre(total))
    // The amounts of a paid invoice are final.
    await club.addMethod(newMethod === 'bank' ? 'card' : 'bank')
    assert.deepEqual([...(await sums()), ...(await club.payments()).map(amountOf)], [...allAre(total), total])
  }
})

test('after a refused bank payment, the payer sees that paying by card costs more', async () => {
  const club = openClub()
  await club.request('dan', 'update-transaction-service-fees-and-discounts', {
    achDiscount: {enabled: true, percent: 0.03},
  })
  await club.addMethod('bank')
  const customer = `${club.account}/customers/${club.customerID()}`
  const method = `${customer}/methods/${club.records.get(`${customer}/defaultMethod`)}`
  club.records.update({[`${method}/refusal`]: 'Your bank returned this payment.'})
  await club.createInvoice(10_000, {collection_method: 'charge_automatically'})
  const {customerPortalSessionURL: page} = await club.request('nora', 'create-customer-portal-session')
  assert.match(String((await club.open(page)).body), /\$97\.00 from a bank account, \$100\.00 by card/)
  await club.addMethod('card')
  const payments = (await club.payments()).map(entry => [entry.status, amountOf(entry)])
  assert.deepEqual(payments.toSorted(), [
    ['failed', 9700],
    ['succeeded', 10_000],
  ])
})

test('a canceled invoice asks for no money on its page', async () => {
  const club = openClub()
  await club.createInvoice(2000)
  const page = async () => String((await club.open((await club.invoices())[0]?.hosted_invoice_url ?? '')).body)
  assert.match(await page(), /Amount due/)
  await club.request('dan', 'cancel-invoice', {invoiceId: (await club.invoices())[0]?.id})
  const canceled = await page()
  assert.match(canceled, /Canceled/)
  assert.doesNotMatch(canceled, /Amount due/)
})

test('the inbox shows the whole amount of a refused payment', async () => {
  const club = openClub()
  await club.addMethod('refusedCard')
  await club.createInvoice(99_999_999, {collection_method: 'charge_automatically'})
  const inbox = read<Record<string, {title: string}>>(
    club.records,
    `/apps/${appID}/users/${uidOf('nora')}/notifications/all`,
  )
  // The inbox shows only the first 24 characters of a title.
  const titles = Object.values(inbox ?? {}).map(({title}) => title.slice(0, 24))
  assert.ok(titles.includes('Refused: $999,999.99'), String(titles))
})

test('a negative line reduces an invoice, as long as there is something left to pay', async () => {
  const club = openClub()
  const line = (amount: number) => ({type: 'custom', amount, description: amount < 0 ? 'Discount' : 'Oar'})
  assert.equal((await club.createInvoice(0, {invoiceItems: [line(-449.99999999999994), line(2000)]})).success, true)
  const [invoice] = await club.invoices()
  // The first line is used as the invoice's title, so negative lines come last.
  assert.deepEqual([invoice?.total, invoice?.lines?.data?.[0]?.description], [1550, 'Oar'])
  for (const discount of [-2000, -2001]) {
    assert.match(
      (await club.createInvoice(0, {invoiceItems: [line(2000), line(discount)]})).message ?? '',
      /more than \$0/,
    )
  }
})

test('two simultaneous payments charge an invoice once, and cash invoices can’t be paid online', async () => {
  const club = openClub()
  await club.createInvoice(2000, {days_until_due: 7})
  const [{id: invoiceId}] = (await club.invoices()) as [Invoice]
  assert.match((await club.request('nora', 'pay-invoice', {invoiceId})).message ?? '', /way to pay/)
  await club.addMethod('card')
  // An invoice that was sent isn't charged until its payer pays it.
  assert.deepEqual(await club.payments(), [])
  assert.match((await club.request('dan', 'pay-invoice', {invoiceId})).message ?? '', /no such invoice/)
  const replies = await Promise.all([1, 2].map(() => club.request('nora', 'pay-invoice', {invoiceId})))
  assert.deepEqual(
    replies.map(({success}) => success),
    [true, false],
  )
  await club.createInvoice(500, {toBePaidOutOfBand: true})
  const cash = (await club.invoices()).find(({total}) => total === 500)?.id
  assert.equal((await club.request('nora', 'pay-invoice', {invoiceId: cash})).success, false)
  await club.request('dan', 'mark-invoice-paid', {invoiceId: cash})
  assert.equal((await club.request('dan', 'cancel-invoice', {invoiceId: cash})).success, false)

  const payments = await club.payments()
  assert.deepEqual(payments.map(amountOf).toSorted(), [2000, 500].toSorted())
  const paid = payments.find(entry => !entry.type)?.invoice as Invoice
  assert.deepEqual([paid.status, paid.paid, paid.amount_paid, paid.amount_due], ['paid', true, 2000, 0])
  assert.deepEqual(await club.request('dan', 'fetch-charges-analytics'), {success: true, totalEarnings: 2500})
  assert.deepEqual(await club.request('dan', 'fetch-invoice-analytics'), {success: true, totalUnpaid: 0})
})

test('the payments of last month are listed, also in American time zones where the month begins later than in UTC', async () => {
  const club = openClub()
  await club.addMethod('card')
  await club.createInvoice(2000, {collection_method: 'charge_automatically'})
  const now = club.context.now()
  // If the payment was made in May, this is July 1 at 3:00 UTC. In America it is still June, and May is last month.
  const nightAfterNextMonth = Date.UTC(now.getUTCFullYear(), now.getUTCMonth() + 2, 1, 3)
  club.passDays((nightAfterNextMonth - now.getTime()) / day)
  const {allCharges} = await club.request('dan', 'fetch-payment-history', {limitMonthsBack: 1})
  assert.deepEqual(allCharges.map(amountOf), [2000])
})

test('an invoice that a bank is paying keeps its amount, and can’t be charged again, canceled or marked as paid', async () => {
  const club = openClub()
  await club.request('dan', 'update-transaction-service-fees-and-discounts', {
    achDiscount: {enabled: true, percent: 0.03},
  })
  await club.addMethod('bank')
  await club.createInvoice(10_000, {days_until_due: 7})
  const [{id: invoiceId}] = (await club.invoices()) as [Invoice]
  club.records.update({[`${club.account}/invoices/${invoiceId}/payment_intent`]: {status: 'processing'}})
  await club.addMethod('card')
  assert.equal((await club.invoices())[0]?.amount_due, 9700)
  assert.deepEqual(await club.request('nora', 'pay-invoice', {invoiceId}), {success: true})
  assert.match((await club.request('dan', 'cancel-invoice', {invoiceId})).message ?? '', /bank is paying/)
  assert.match((await club.request('dan', 'mark-invoice-paid', {invoiceId})).message ?? '', /bank is paying/)
  assert.deepEqual(await club.payments(), [])
})

test('a request that is repeated after a server crash bills and charges only once', async () => {
  const club = openClub()
  await club.addMethod('card')
  await club.createInvoice(2000)
  const [{id: invoiceId}] = (await club.invoices()) as [Invoice]
  const invoiceItems = [{type: 'custom', amount: 500, description: 'Rowlock'}]
  const subscriptionItems = [{type: 'product', priceId: 'price_boathouse', quantity: 1}]
  const automatic = {userID: uidOf('nora'), collection_method: 'charge_automatically'}
  // This test calls the endpoints without the server's stored replies, as if a crash had lost them. So the payment
  // processor itself must recognise a repeated request by its key.
  const sendAll = async (idempotencyKey: string) => [
    (await club.request('nora', 'pay-invoice', {invoiceId}, idempotencyKey)).success,
    (await club.request('dan', 'create-invoice', {...automatic, invoiceItems}, idempotencyKey)).success,
    (await club.request('dan', 'create-subscription', {...automatic, subscriptionItems}, idempotencyKey)).success,
    (await club.payments()).length,
  ]
  assert.deepEqual(await sendAll('first'), [true, true, true, 3])
  assert.deepEqual(await sendAll('first'), [true, true, true, 3])
  assert.deepEqual(await sendAll('second'), [false, true, true, 5])
})

test('a refused card is charged four times, and a new payment method immediately pays the invoice, even after the last attempt', async () => {
  const club = openClub()
  const automatic = {collection_method: 'charge_automatically'}
  assert.equal((await club.createInvoice(3000, automatic)).success, false)
  assert.deepEqual(await club.invoices(), [])
  await club.addMethod('refusedCard')
  assert.deepEqual(await club.createInvoice(3000, automatic), {success: true, isRefused: true})
  const state = async () => {
    const [{status, next_payment_attempt, payment_intent}] = (await club.invoices()) as [Invoice]
    const error = typeof payment_intent === 'object' && payment_intent?.last_payment_error?.message
    return [status, Boolean(next_payment_attempt), error, (await club.payments()).length]
  }
  const refusal = 'Your card has insufficient funds.'
  assert.deepEqual(await state(), ['open', true, refusal, 1])
  club.passDays(2)
  assert.deepEqual(await state(), ['open', true, refusal, 1])
  for (const days of [1, 5, 7, 30]) club.passDays(days)
  assert.deepEqual(await state(), ['open', false, refusal, 4])
  await club.addMethod('bank')
  assert.deepEqual(await state(), ['paid', false, undefined, 5])
  assert.deepEqual(await club.request('dan', 'fetch-charges-analytics'), {success: true, totalEarnings: 3000})
})

test('retrying the default card doesn’t change a subscription that has a card of its own', async () => {
  const club = openClub()
  await club.addMethod('card')
  const {subscription} = await club.subscribe('price_boathouse')
  await club.addMethod('refusedCard')
  await club.createInvoice(3000, {collection_method: 'charge_automatically'})
  const subscriptionMethod = `${club.account}/subscriptions/${subscription.id}/method`
  const customer = `${club.account}/customers/${club.customerID()}`
  const [card = '', refusedCard = ''] = Object.keys(read<object>(club.records, `${customer}/methods`) ?? {})
  club.records.update({[subscriptionMethod]: card})
  // This card is the default already. Choosing it again retries the refused payment.
  await club.chooseMethod(refusedCard)
  assert.equal(club.records.get(subscriptionMethod), card)
  assert.equal((await club.payments()).length, 3)
  // A new default card applies to all subscriptions.
  await club.chooseMethod(card)
  assert.equal(club.records.get(subscriptionMethod), null)
})

test('a subscription bills each period once, including those that passed while the server was off', async () => {
  const club = openClub()
  club.records.update({
    [`${club.account}/coupons/five`]: {id: 'five', created: 0, duration: 'once', amount_off: 500},
    [`${club.account}/products/prod_boathouse/default_price/recurring/interval`]: 'week',
  })
  await club.addMethod('card')
  // Each period costs $12. The coupon reduces the first one to $7.
  const discounts = [{coupon: 'five'}]
  const plan = {trial_period_days: 3, wfChildID: 901, discounts}
  const {subscription} = await club.subscribe('price_boathouse', plan)
  const totals = async () => (await club.invoices()).map(({total}) => total)
  const listedSubscription = async () => (await club.request('nora', 'fetch-subscriptions')).subscriptions[0]
  assert.deepEqual([subscription.status, await totals()], ['trialing', []])
  club.passDays(3)
  assert.deepEqual([(await listedSubscription())?.status, await totals()], ['active', [700]])
  club.passDays(6)
  assert.deepEqual(await totals(), [700])
  club.passDays(15)
  club.passDays(0)
  assert.deepEqual(await totals(), [1200, 1200, 1200, 700])
  assert.deepEqual(new Set((await club.invoices()).map(({metadata}) => metadata?.wfChildID)), new Set(['901']))

  await club.addMethod('refusedCard')
  club.passDays(7)
  assert.equal((await listedSubscription())?.status, 'past_due')
  await club.addMethod('card')
  assert.equal((await listedSubscription())?.status, 'active')

  await club.request('dan', 'cancel-subscription', {subscriptionID: subscription.id})
  const upcoming = await club.request('nora', 'fetch-upcoming-invoice', {subscriptionID: subscription.id})
  assert.deepEqual(upcoming, {success: true, upcomingInvoice: null})
  club.passDays(100)
  assert.deepEqual([await listedSubscription(), (await totals()).length], [undefined, 5])
  const ended = (await club.request('nora', 'fetch-subscription', {
    subscriptionID: subscription.id,
  })) as SubscriptionDetails
  assert.deepEqual([ended.subscriptionID, ended.charges?.length], [subscription.id, 5])
  assert.match(String(ended.canceledAt), /^\d{4}-\d\d-\d\dT/)
})

test('a subscription creates no invoice after its end date, and invoice numbers have no gaps', async () => {
  const club = openClub()
  const now = Math.floor(club.context.now().getTime() / 1000)
  const sent = {collection_method: 'send_invoice', days_until_due: 5}
  assert.equal((await club.subscribe('price_boathouse', {...sent, cancel_at: now - 1})).success, false)
  await club.subscribe('price_boathouse', {...sent, cancel_at: now + 70 * 24 * 3600})
  const {subscription: endless} = await club.subscribe('price_boathouse', sent)
  for (let month = 0; month < 5; month++) club.passDays(31)
  const {invoices: endlessInvoices} = await club.request('dan', 'fetch-invoices', {subscriptionID: endless.id})
  const invoices = await club.invoices()
  // The subscription that ends creates one invoice at its start, and two more within its 70 days.
  assert.equal(invoices.length - endlessInvoices.length, 3)
  assert.deepEqual(
    invoices.map(({number}) => Number(number)).toSorted((a, b) => a - b),
    invoices.map((_, index) => index + 1),
  )
  const {subscriptions} = await club.request('dan', 'fetch-subscriptions')
  assert.deepEqual(
    subscriptions.map(({id}) => id),
    [endless.id],
  )
})

test('members can see and change only their own payments', async () => {
  const {sendRequest, records} = openSchool()
  const request = async (person: Person, endpoint: Endpoint, body = {}) =>
    (await sendRequest(person, `stripe-connected-account-${endpoint}`, {
      databaseAppID: 'OtterCreekElementary',
      ...body,
    })) as unknown as Reply & {id?: string}
  const {id: stripeCustomerID} = await request('sam', 'fetch-customer')
  const {invoices} = await request('sam', 'fetch-invoices')
  const {subscriptions} = await request('sam', 'fetch-subscriptions')
  const [invoiceID, subscriptionID] = [invoices.find(({status}) => status === 'open')?.id, subscriptions[0]?.id]
  const invoiceItems = [{type: 'custom', amount: 100, description: 'Mine'}]
  const bill = {userID: uidOf('sam'), invoiceItems, collection_method: 'send_invoice'}

  const forbidden: [endpoint: Endpoint, body: object][] = [
    ['fetch-customer', {userID: uidOf('sam')}],
    ['fetch-customers-default-payment-methods', {}],
    ['create-customer-portal-session', {stripeCustomerID}],
    ['fetch-invoices', {stripeCustomerID}],
    ['fetch-invoice', {invoiceID}],
    ['fetch-payment-history', {stripeCustomerID}],
    ['fetch-subscriptions', {stripeCustomerID}],
    ['fetch-subscription', {subscriptionID}],
    ['fetch-upcoming-invoice', {stripeCustomerID}],
    ['fetch-invoice-analytics', {}],
    ['fetch-charges-analytics', {}],
    ['create-invoice', bill],
    ['pay-invoice', {invoiceId: invoiceID}],
    ['mark-invoice-paid', {invoiceId: invoiceID}],
    ['cancel-invoice', {invoiceId: invoiceID}],
    ['cancel-subscription', {subscriptionID}],
    ['update-subscription-child', {subscriptionId: subscriptionID, wfChildID: 501}],
    ['update-subscription-collection-method', {subscriptionID, collectionMethod: 'send_invoice'}],
    ['update-transaction-service-fees-and-discounts', {serviceFee: {enabled: false}}],
  ]
  const accountRecords = () => records.get('/connectedAccounts/acct_ottercreek')
  const before = accountRecords()
  for (const [endpoint, body] of forbidden) {
    // Dan isn't a member of this app, but owns another one.
    for (const person of ['nora', 'dan'] as const) {
      assert.equal((await request(person, endpoint, body)).success, false, `${person}: ${endpoint}`)
    }
    const replyInOwnApp = await request('dan', endpoint, {...body, databaseAppID: appID})
    assert.doesNotMatch(JSON.stringify(replyInOwnApp), /Sam Novak/, endpoint)
  }
  assert.deepEqual(accountRecords(), before)
  assert.doesNotMatch(JSON.stringify(await request('nora', 'fetch-payment-history')), /Sam Novak/)
})

test('a page with a payer’s cards closes when its viewer loses the payments privilege or is signed out', async () => {
  const {context, records, addMethod, request, open, customerID} = openClub()
  await addMethod('card')
  const portal = async (person: Person) =>
    (await request(person, 'create-customer-portal-session', {stripeCustomerID: customerID()})).customerPortalSessionURL
  const pages = [await portal('dan'), await portal('nora')]
  const signOutEverywhere = (person: Person) =>
    context.accounts.confirmOwnerAndRemovePassword(context.accounts.byID(uidOf(person)) as Account)
  const statuses = () => Promise.all(pages.map(async page => (await open(page)).status))
  assert.deepEqual(await statuses(), [200, 200])
  records.update({[`/apps/${appID}/users/${uidOf('dan')}/privileges/Commerce`]: null})
  assert.deepEqual(await statuses(), [404, 200])
  signOutEverywhere('nora')
  assert.deepEqual(await statuses(), [404, 404])
  pages.push(await portal('nora'))
  assert.deepEqual(await statuses(), [404, 404, 200])
})

test('the fees of a payment match the settings', async () => {
  const split = {overallPercent: 0, card: {percent: 0.003, centsPerTransaction: 10}}
  // The processor takes 2.9 % + 30 cents for cards, and 0.8 % but at most $5 for bank accounts.
  const cases: [vantiloFees: object, dollars: number, card: number, ach: number][] = [
    [{overallPercent: 0.01}, 100, 420, 180],
    [{overallPercent: 0.01}, 1000, 3930, 1500],
    [split, 100, 360, 80],
    [{...split, ach: {percentCombinedWithStripe: 0.01, maxFeeCentsCombinedWithStripe: 750}}, 1000, 3240, 750],
  ]
  for (const [vantiloFees, dollars, card, ach] of cases) {
    const {sendRequest} = openSchool()
    await sendRequest('robin', 'update-commerce-vantilo-fees', {databaseAppID: appID, vantiloFees})
    const call = {databaseAppID: appID, amount: dollars * 100}
    const reply = await sendRequest('dan', 'stripe-connected-account-calculate-transaction-fees', call)
    assert.deepEqual(reply, {success: true, totalFee: {card, ach}})
  }
})
